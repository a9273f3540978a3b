// A player for server tests, without a client and without delays.

import type { Link } from '#protocol/link.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import type { LoginRecord, WebPayload, WebRoute } from '#protocol/webApi.ts';
import { atOnce, memoryLink } from './memoryLink.ts';
import { commandOf, readPacket, requestFrame } from './messages.ts';
import type { Player } from './player.ts';
import type { GameServer } from './server.ts';

export interface Heard {
  name: string;
  data: unknown;
}

export interface OrderAnswer {
  status: number;
  /** The reason for a refusal. */
  msg: string;
  data?: { sn: string; amount: number; goodsName: string };
}

export class Guest {
  /** Everything that the server sent since the last `forget`, oldest first. */
  heard: Heard[] = [];
  readonly login: LoginRecord;
  private link!: Link;

  /** Logs in to the web API and to the game server. */
  constructor(
    readonly server: GameServer,
    readonly account = 'guest',
  ) {
    const url = '/lumo58/api.php?request=Zeruz.loginCommon888';
    const answer = server.web.answer({ url, body: `code=${encodeURIComponent(account)}`, host: 'memory' });
    this.login = (JSON.parse(answer!) as { data: LoginRecord }).data;
    this.enter();
  }

  get uid(): number {
    return this.login.info.uid;
  }

  get player(): Player {
    return this.server.player(this.uid);
  }

  /** Connects, or reconnects after a drop. */
  enter(): void {
    const [client, host] = memoryLink(atOnce);
    client.onMessage = (frame) => this.hear(frame as Uint8Array);
    this.server.connect(host);
    this.greet(client);
  }

  /** Logs in over an open link. */
  protected greet(link: Link): void {
    this.link = link;
    this.send('qecom', 'C2S_Login', { uid: this.uid, key: this.login.mkey });
  }

  protected hear(frame: Uint8Array): void {
    const packet = readPacket(frame.subarray(2));
    const command = commandOf(packet.cmd)!;
    this.heard.push({ name: `${command.family} ${command.name}`, data: command.type.decode(packet.body) });
  }

  leave(): void {
    this.link.close();
  }

  /** Sends a request. Replies that the server sends at once are in `heard` when this returns. */
  send<F extends Family, N extends RequestName<F>>(family: F, name: N, fields: MessageFields<F, N>, id = 0): void {
    this.link.send(requestFrame(family, name, fields, id));
  }

  /** Sends any bytes, valid or not. */
  throwFrame(frame: Uint8Array): void {
    this.link.send(frame);
  }

  /** The last message of this name since the last `forget`. */
  last<F extends Family, N extends MessageName<F>>(family: F, name: N): Message<F, N> | undefined {
    return this.heard.findLast((heard) => heard.name === `${family} ${name}`)?.data as Message<F, N> | undefined;
  }

  get names(): string[] {
    return this.heard.map(({ name }) => name);
  }

  forget(): void {
    this.heard = [];
  }

  /** Creates a payment for goods, or reports the payment with this number as paid. */
  order(call: 'payorder' | 'getorderStatus', word: string | number): OrderAnswer {
    const url = `/lumo58/api.php?m=mobileuser&a=${call}&uid=${this.uid}&mkey=${this.login.mkey}`;
    return JSON.parse(this.server.web.answer({ url, body: `param=["${word}"]`, host: 'memory' })!) as OrderAnswer;
  }

  /** Calls the web API. Returns the payload, or the text of the refusal. */
  call<R extends WebRoute>(route: R, ...param: unknown[]): WebPayload<R> | string {
    const [name, step] = route.split(' ') as [string, string?];
    const list = [...(step ? [step] : []), ...param].map((element) => `"${encodeURIComponent(String(element))}"`);
    const where = name.includes('.') ? `request=${name}` : `m=mobileuser&a=${name}`;
    const url = `/lumo58/api.php?${where}&uid=${this.uid}&mkey=${this.login.mkey}`;
    const answer = this.server.web.answer({ url, body: `param=[${list.join()}]`, host: 'memory' });
    if (answer === null) throw new Error(`${route} failed`);
    const { data } = JSON.parse(answer) as { data: { code: number; message: string; data: WebPayload<R> } };
    return data.code === 200 ? data.data : data.message;
  }
}
