export {ExploreAiRoute as default} from '@/features/chat/assistant/explore-ai-screen'
