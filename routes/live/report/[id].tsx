export {LiveReportScreen as default} from '@/features/live/entry/live-report-screen'
