export * from '../../platform/queue'
