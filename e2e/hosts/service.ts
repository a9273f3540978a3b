// Simulates the web API for host apps: orders have the format of each host, and status codes are strings. The game server
// of the test creates and delivers the orders.

import type { Page } from 'playwright-core';
import { encodeUtils } from '../../client/framework/shared/utils/encode-utils.ts';
import { hostSites } from '../../client/src/framework/sdk/hosts/accounts.ts';
import { DEVICE_MARKER } from '../../client/src/net/http/signatures.ts';
import type { TestSite } from '../site.ts';

const md5 = encodeUtils.encodeMD5;
type Answer = Record<string, unknown>;

/** Further fields of an order, by channel number. */
const MORE: Record<string, Answer> = {
  785: { orderNo: 'o1', sign: 's', timestamp: '1700000000' },
  786: { publicKey: 'k', goodsId: 'beans' },
  787: { appId: 'a', appAccountId: '7', session: 's', cpOrderId: 'o1', feeValue: '600', signature: 's' },
  536: { uuid: 'u1' },
};
const DONE = { ret: { code: '200' }, data: { ret: { code: '200' } } };

/**
 * `updates`: number of updates that the app finds, one after another. Without `hasPages`, the game's web pages don't load.
 */
export async function answerHost(
  page: Page,
  { server, url: site }: TestSite,
  updates: number,
  hasPages: boolean,
): Promise<void> {
  const { host } = new URL(site);
  let last = '';
  let checks = 0;

  const ask = (address: URL, action: string, param: unknown[]): Answer => {
    const query = new URLSearchParams(address.search);
    query.delete('request');
    query.set('m', 'mobileuser');
    query.set('a', action);
    const body = `param=[${param.map((word) => `"${encodeURIComponent(String(word))}"`).join(',')}]`;
    return JSON.parse(server.web.answer({ url: `/lumo58/index.php?${query}`, body, host })!) as Answer;
  };
  const order = (address: URL, goods: string): { status: unknown; msg: unknown; data: Answer } => {
    const { status, msg, data } = ask(address, 'payorder', [goods]);
    const made = data as { sn: string; amount: number };
    last = made.sn;
    const channel = address.searchParams.get('pfid')!;
    return { status: String(status), msg, data: { ...made, amount: String(made.amount), ...MORE[channel] } };
  };
  const deliver = (address: URL, sn = last): Answer => ask(address, 'getorderStatus', [sn]);

  const answers: Record<string, (address: URL, form: URLSearchParams) => Answer> = {
    payorder: (address, form) => order(address, /\d+/.exec(form.get('param')!)![0]),
    vizWxOrder(address, form) {
      const { data } = order(address, form.get('toolId')!);
      return { code: '0', data: ['0', '', data] };
    },
    vizKgOrder(address, form) {
      const { data } = order(address, form.get('toolId')!);
      return { code: '0', data: ['0', '', { ...data, kgorder: 'k1', product: 'beans' }] };
    },
    vizQOrder(address, form) {
      const { data } = order(address, form.get('good_id')!);
      return { code: '0', data: { amount: data.amount, orderId: data.sn, prepayId: 'p1' } };
    },
    vizWxPay: (address, form) => ({ ...deliver(address, form.get('orderId')!), ...DONE }),
    vizKgPay: (address, form) => ({ ...deliver(address, form.get('orderId')!), ...DONE }),
    qqgamePay: (address, form) => ({ ...deliver(address, form.get('pid')!), ...DONE }),
    deliveryV2: (address) => (deliver(address), { status: '1' }),
    // A device needs the right signature to get its channel.
    deviceReg(_address, form) {
      const proof = md5(md5(`${form.get('device')}|${form.get('time')}${DEVICE_MARKER}`));
      return form.get('sign') === proof
        ? { code: '0', data: { code: '0', ret: { pfid: '536', usid: '7' } } }
        : { code: '0', data: { code: '1' } };
    },
    forceUpdate: () => (++checks > updates ? { status: '100' } : { status: '101', stage: [{ url: `${site}/new/` }] }),
    // The client calls this after a payment that the host reports to the server itself, so the order is delivered here.
    'VizWx.getUserInfo': (address) => (last && deliver(address), { code: '0', data: {} }),
  };

  const text = '<meta charset="utf-8"><h1>服务条款</h1>';
  await page.route(`${hostSites.pages}/**`, (route) =>
    hasPages ? route.fulfill({ contentType: 'text/html', body: text }) : route.abort(),
  );
  await page.route('**/lumo58/**', (route) => {
    const request = route.request();
    const address = new URL(request.url());
    const form = new URLSearchParams(request.postData() ?? '');
    const { pathname, searchParams } = address;
    if (pathname.endsWith('weixinPay.php')) {
      order(address, searchParams.get('goodid')!);
      return route.fulfill({ json: { prepay_id: 'p1' } });
    }
    if (pathname.endsWith('notify_huawei_new.php')) return route.fulfill({ json: { status: '200' } });
    const answer = answers[searchParams.get('a') ?? searchParams.get('request') ?? ''];
    return answer ? route.fulfill({ json: answer(address, form) }) : route.continue();
  });
}
