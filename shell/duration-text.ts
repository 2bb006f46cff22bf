export {formatDuration, formatDurationMs} from '@/api/schema/duration-text'
