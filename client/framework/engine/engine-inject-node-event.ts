// Adds short methods for touch events to every node. Their listeners run only while `inputAgency` allows input.

import { Node, type TouchEvent, type TouchType } from '#engine';
import { inputAgency } from '../input/input-index.ts';
import { InputType } from '../input/input-type.ts';

type Callback = (event: TouchEvent) => void;
type On = (this: Node, callback: Callback, useCapture?: boolean, group?: number) => Node;
/** Removes one listener, or without a callback all listeners of the event. */
type Off = (this: Node, callback?: Callback, useCapture?: boolean) => Node;

declare module '#engine/node.ts' {
  interface Node {
    onClick: On;
    onTouchStart: On;
    onTouchMove: On;
    onTouchEnd: On;
    onTouchCancel: On;
    offClick: Off;
    offTouchStart: Off;
    offTouchMove: Off;
    offTouchEnd: Off;
    offTouchCancel: Off;
  }
}

interface Subscription {
  type: TouchType;
  callback: Callback;
  capture: boolean;
  group: number;
  wrapper: Callback;
}

const subscriptions = new WeakMap<Node, Subscription[]>();

function subscriptionsOf(node: Node): Subscription[] {
  let list = subscriptions.get(node);
  if (!list) subscriptions.set(node, (list = []));
  return list;
}

const on = (type: TouchType): On =>
  function (callback, capture = false, group = 0) {
    const list = subscriptionsOf(this);
    let one = list.find((known) => known.type === type && known.callback === callback && known.capture === capture);
    if (one) one.group = group;
    else {
      const wrapper: Callback = (event) => {
        if (inputAgency.input(InputType.Touch, made.group)) callback(event);
      };
      const made = { type, callback, capture, group, wrapper };
      list.push((one = made));
    }
    return this.on(type, one.wrapper, undefined, capture);
  };

const off = (type: TouchType): Off =>
  function (callback, capture = false) {
    const list = subscriptionsOf(this);
    const gone = (known: Subscription): boolean =>
      known.type === type && (!callback || (known.callback === callback && known.capture === capture));
    const wrapper = callback && list.find(gone)?.wrapper;
    subscriptions.set(
      this,
      list.filter((known) => !gone(known)),
    );
    return this.off(type, wrapper ?? callback, undefined, capture);
  };

Object.assign(Node.prototype, {
  onClick: on('touch-end'),
  onTouchStart: on('touch-start'),
  onTouchMove: on('touch-move'),
  onTouchEnd: on('touch-end'),
  onTouchCancel: on('touch-cancel'),
  offClick: off('touch-end'),
  offTouchStart: off('touch-start'),
  offTouchMove: off('touch-move'),
  offTouchEnd: off('touch-end'),
  offTouchCancel: off('touch-cancel'),
});
