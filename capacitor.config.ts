import type { CapacitorConfig } from '@capacitor/cli';

export default {
  appId: process.env.APP_ID || 'com.ledmor.mobile',
  appName: 'Ledmor',
  webDir: 'dist',
  // The sign-in plugin brings every provider's own code unless told otherwise.
  plugins: { SocialLogin: { providers: { google: true, facebook: false, apple: false, twitter: false } } },
} satisfies CapacitorConfig;
