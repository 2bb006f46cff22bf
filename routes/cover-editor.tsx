export {CoverEditorScreen as default} from '@/features/publish/cover/cover-editor-screen'
