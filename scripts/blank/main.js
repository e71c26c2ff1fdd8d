/*
 * Starts an Ionic app with a single page, a title bar above empty content, as a baseline for
 * measuring speed. It uses render functions instead of templates, and the router shows the page at
 * the root path.
 */
import {
  IonApp,
  IonContent,
  IonHeader,
  IonPage,
  IonRouterOutlet,
  IonTitle,
  IonToolbar,
  IonicVue,
} from '@ionic/vue';
import { createRouter, createWebHistory } from '@ionic/vue-router';
import '@ionic/vue/css/core.css';
import { createApp, h } from 'vue';

// The smallest possible Ionic page. `npm run speed` compares the app with it.
const BlankPage = {
  render: () =>
    h(IonPage, () => [h(IonHeader, () => h(IonToolbar, () => h(IonTitle, () => 'Blank'))), h(IonContent)]),
};

const router = createRouter({
  history: createWebHistory(),
  routes: [{ path: '/', component: BlankPage }],
});
const app = createApp(() => h(IonApp, () => h(IonRouterOutlet)))
  .use(IonicVue, { mode: 'md', animated: false })
  .use(router);
// Waits for the first navigation, so that the page is already resolved when the app is mounted.
await router.isReady();
app.mount('#app');
