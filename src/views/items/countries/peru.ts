/** As in Argentina, every item needs a unit. */
export { default } from './argentina';
