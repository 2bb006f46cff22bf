export * from '../../platform/live-socket'
