export { alertController, modalController, toastController } from '@ionic/vue';
export { checkmarkCircleOutline, informationCircleOutline } from 'ionicons/icons';
