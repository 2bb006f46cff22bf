export {ExploreAiRoute as default} from '@/features/assistant/explore-ai-screen'
