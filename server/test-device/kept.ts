export * from '../../platform/storage/kept'
