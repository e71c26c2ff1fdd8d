export * from './events';
export * from './eventData';
export * from './sinks';
