// The game's ids on its hosts: apps, offers, ad units. Builds for a host fill in their own. Without them the host refuses
// payments and shows no ads.
export const hostAccounts = {
  wechat: { offer: '', rechargeApp: '', banner: '', grid: '', video: '' },
  qq: { banner: '', grid: '', video: '', bounsNolose: '' },
  oppo: { app: 0, banner: '', grid: '', video: '' },
  huawei: { app: '', banner: '', video: '', bounsNolose: '' },
  karaoke: {
    app: '',
    game: { live: '', test: '' },
    icon: '',
    offer: { ios: '', android: '' },
    video: { ios: '', android: '' },
    channel: '',
    experiment: { business: '', channel: { live: '', test: '' }, module: '' },
  },
  ios: { banner: ['', '', ''], video: ['', '', ''], splash: ['', ''] },
  android: {
    vivo: { shop: { banner: '', video: '' }, ad: { banner: '', video: '' } },
    oppo: { shop: { video: '' }, ad: { video: '' } },
    xiaomi: { banner: '', video: '' },
    huawei: { banner: '', video: '' },
    tovrak: { banner: '', video: ['', ''] },
  },
};

/** Addresses of the app's own pages and of payment notifications. */
export const hostSites = {
  pages: 'https://www.tovrak.example',
  live: 'api.tovrak.example',
  test: 'test.tovrak.example',
};

/** Classes of the Android shell. */
export const androidShell = { activity: 'app/MainActivity', package: 'app' };
