export {PlainPage as default} from '@/shell/plain-page'
