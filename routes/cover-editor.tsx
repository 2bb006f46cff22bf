export {CoverEditorScreen as default} from '@/features/cover-editor/cover-editor-screen'
