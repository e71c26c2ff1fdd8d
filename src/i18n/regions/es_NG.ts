export { default } from './es_KE';
