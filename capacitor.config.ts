import type { CapacitorConfig } from '@capacitor/cli';

export default {
  appId: process.env.APP_ID || 'com.ledmor.mobile',
  appName: 'Ledmor',
  webDir: 'dist',
} satisfies CapacitorConfig;
