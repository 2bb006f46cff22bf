export {ExamplesScreen as default} from '@/features/publish/entry/examples-screen'
