import { expect, test, vi } from 'vitest';
import { EventReport } from './EventReport.ts';

test.each([
  ['Mozilla/5.0 (Windows NT 10.0) Chrome/120.0.1 Safari/537.36 Edge/18.1', 'edge', '18.1', 'pc_network'],
  ['Mozilla/5.0 (iPhone) Version/17.2 Mobile/15E148 Safari/604.1', 'safari', '17.2', 'pc_network'],
  ['Mozilla/5.0 (Linux) Chrome/99 MicroMessenger/8.0.4 NetType/WIFI', 'micromessenger', '8.0.4', 'wifi'],
  ['Mozilla/5.0 (Windows NT 6.1; Trident/7.0; rv:11.0)', 'ie', '11', 'pc_network'],
  ['Java NetType/3gnet', '', '', '3g'],
])('recognises %s', (userAgent, type, version, network) => {
  vi.stubGlobal('navigator', { userAgent });
  const report = new EventReport('', '', '', 0);
  expect(report.browser()).toEqual({ type, version });
  expect(report.getNetworkType()).toBe(network);
});
