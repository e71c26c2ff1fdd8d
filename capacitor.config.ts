import type { CapacitorConfig } from '@capacitor/cli';

export default {
  appId: process.env.APP_ID || 'com.ledmor.mobile',
  appName: 'Ledmor',
  webDir: 'dist',
  backgroundColor: '#f2f5f9',
  plugins: {
    // The sign-in plugin brings every provider's own code unless told otherwise.
    SocialLogin: { providers: { google: true, facebook: false, apple: false, twitter: false } },
    // The app asks for the start picture as soon as it runs. Until then the system's own must stand, or it flashes.
    SplashScreen: { backgroundColor: '#00b19d', launchShowDuration: 2000 },
    // The page keeps clear of the bars, as its viewport says. With "css", the default, Android 14 does so, too.
    SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover', insetsHandling: 'native' },
  },
} satisfies CapacitorConfig;
