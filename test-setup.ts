// Ionic's elements stay silent in unit tests: only what the app itself does is looked at.
customElements.define = () => undefined;
Object.assign(HTMLElement.prototype, {
  scrollToTop: () => Promise.resolve(),
  getInputElement: () => Promise.resolve(),
});
