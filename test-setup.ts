// Unit tests only check the app's own code, so Ionic's elements aren't defined.
customElements.define = () => undefined;
Object.assign(HTMLElement.prototype, {
  scrollToTop: () => Promise.resolve(),
  getInputElement: () => Promise.resolve(),
});
