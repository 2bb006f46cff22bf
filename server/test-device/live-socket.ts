export * from '../../platform/network/live-socket'
