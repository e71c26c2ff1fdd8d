import { IonContent, IonicVue } from '@ionic/vue';
import '@ionic/vue/css/core.css';
import '@ionic/vue/css/normalize.css';
import '@ionic/vue/css/structure.css';
import '@ionic/vue/css/typography.css';
import { createApp } from 'vue';
import App from './App.vue';
import { loadOverlays } from './core/dialogs';
import { filters } from './core/filters';
import './core/invisibleCharacters';
import './core/hideCoveredLayers';
import './core/staleTabs';
import './core/strayTaps';
import { startTranslations } from './i18n';
import { loadFailedPage, router } from './shell/router';
import './theme/colors.css';
import './theme/ionic.css';
import './theme/shared.css';

const app = createApp(App)
  .use(IonicVue, {
    mode: 'md',
    swipeBackEnabled: false,
    // A new page focuses its heading, so that screen readers begin there.
    focusManagerPriority: ['heading', 'content'],
    animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
  })
  .use(router)
  // Every page needs `IonContent`, so it loads with the app.
  .component('IonContent', IonContent);
app.config.globalProperties.$filters = filters;

const rootClasses = document.documentElement.classList;

Promise.all([router.isReady(), startTranslations()]).then(
  () => {
    // `index.html` sets this class if a stylesheet couldn't be loaded.
    if (rootClasses.contains('failed')) return;
    app.mount('#app');
    // Dialogs and the error page are loaded early: they are needed when the network fails.
    setTimeout(() => Promise.all([loadOverlays(), loadFailedPage()]).catch(() => undefined), 2000);
  },
  () => rootClasses.add('failed'),
);
