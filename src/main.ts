import { IonicVue } from '@ionic/vue';
import '@ionic/vue/css/core.css';
import '@ionic/vue/css/normalize.css';
import '@ionic/vue/css/structure.css';
import '@ionic/vue/css/typography.css';
import { createApp } from 'vue';
import App from './App.vue';
import { filters } from './core/filters';
import { startTranslations } from './i18n';
import { router } from './router';
import './theme/colors.css';
import './theme/kit.css';
import './theme/shared.css';

const app = createApp(App)
  .use(IonicVue, {
    mode: 'md',
    swipeBackEnabled: false,
    animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
  })
  .use(router);
app.config.globalProperties.$filters = filters;

await Promise.all([router.isReady(), startTranslations()]);
app.mount('#app');
