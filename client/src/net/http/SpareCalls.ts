// Calls that no screen uses today, kept for hosts: the old daily sign-in, beginners' tasks, and tasks of the general cards.

import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';

const ask = (action: string, param: unknown[], block = ''): Promise<HttpReply> =>
  TovrakHttp.send('ma', { m: 'mobileuser', a: action }, { param }, { block });

const askForData = async (action: string, param: unknown[]): Promise<unknown> =>
  (await ask(action, param)).dt.res?.data;

export const spareCalls = {
  /** @outside */
  dailySignRewardInit(): Promise<HttpReply> {
    return ask('vizNewActiveWx', ['newInit'], 'vizNewActiveWx_newInit');
  },
  /** @outside */
  dailySignRewardGet(day: unknown): Promise<HttpReply> {
    return ask('vizNewActiveWx', ['newReward', day], 'vizNewActiveWx_newReward');
  },
  /** @outside */
  dailySignNewPatchSign(first: unknown, second: unknown): Promise<HttpReply> {
    return ask('vizNewActiveWx', ['newSupplement', first, second], 'vizNewActiveWx_newsupplement');
  },
  /** @outside */
  dailySignNewAgain(): Promise<HttpReply> {
    return ask('vizNewActiveWx', ['newAgain'], 'vizNewActiveWx_newAagin');
  },

  /** @outside */
  newTaskInit(kind: unknown = 1): Promise<HttpReply> {
    return ask('newTask', ['init', kind], 'newTask_init');
  },
  /** @outside */
  newTaskGet(first: unknown, second: unknown): Promise<HttpReply> {
    return ask('newTask', ['reward', first, second], 'newTask_reward');
  },
  /** @outside */
  newTaskGetAgain(first: unknown, second: unknown): Promise<HttpReply> {
    return ask('newTask', ['again', first, second], 'newTask_again');
  },
  /** @outside */
  freeFuquanInit(): Promise<HttpReply> {
    return ask('newTask', ['retrieve'], 'newTask_retrieve');
  },
  /** @outside */
  freeFuquanReward(value: unknown): Promise<HttpReply> {
    return ask('newTask', ['retryReward', value], 'newTask_retryReward');
  },
  subscribe(value: unknown): Promise<HttpReply> {
    return ask('subscribe', ['subscribe', value], 'subscribe_subscribe');
  },

  /** Returns the `data` of the reply, like the last two methods. @outside */
  theCardInfo(): Promise<unknown> {
    return askForData('vizCard', ['cardList']);
  },
  /** @outside */
  theCardTask(): Promise<HttpReply> {
    return ask('vizCard', ['task']);
  },
  /** @outside */
  theCardDoTask(task: unknown): Promise<unknown> {
    return askForData('vizCard', ['doTask', task]);
  },
  /** @outside */
  theCardTaskReward(task: unknown): Promise<unknown> {
    return askForData('vizCard', ['taskReward', task]);
  },
};
