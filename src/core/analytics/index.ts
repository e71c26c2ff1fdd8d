export * from './events';
export * from './records';
export * from './sinks';
