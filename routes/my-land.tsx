export {PlainPage as default} from '@/shell/start/plain-page'
