// After each login, asks whether claims whose reply was lost were granted, and tells the player. Otherwise the player might
// buy the same thing again.

import { events } from '#client/framework/event/event-hub.ts';
import { orders } from '#client/framework/net/orders.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { httpSend } from './http/HttpSend.ts';

events.on('S2C_LOGIN', async () => {
  for (const id of orders.lost) {
    const isGranted = await httpSend.isGranted(id);
    if (isGranted !== null && orders.close(id) && isGranted) toast.show('断线前的操作已成功');
  }
});
