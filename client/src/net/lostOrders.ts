// Whoever has heard that nothing came may buy the same once more. So the next login asks what the server has granted.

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
