import type { CapacitorConfig } from '@capacitor/cli';

export default {
  appId: process.env.APP_ID || 'com.ledmor.mobile',
  appName: 'Ledmor',
  webDir: 'dist',
  backgroundColor: '#f2f5f9',
  plugins: {
    // Otherwise the sign-in plugin includes the code of all providers.
    SocialLogin: { providers: { google: true, facebook: false, apple: false, twitter: false } },
    // This splash screen stays until the page shows its own, because a gap would look like a flash.
    SplashScreen: { backgroundColor: '#00b19d', launchShowDuration: 2000 },
    // The page itself leaves room for the bars (`viewport-fit=cover`). By default, Android 14 would double this room.
    SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover', insetsHandling: 'native' },
  },
} satisfies CapacitorConfig;
