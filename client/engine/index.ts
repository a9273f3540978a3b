// The scene layer: all that the program may use of it.
export * from './contract.ts';
export * from './assets/index.ts';
export { Component } from './component.ts';
export { director } from './director.ts';
export { Emitter } from './emitter.ts';
export { engine } from './engine.ts';
export { Label } from './label.ts';
export { Mask } from './mask.ts';
export { Node, Scene } from './node.ts';
export { NodePool } from './pool.ts';
export { RichText } from './rich-text.ts';
export { scheduler } from './scheduler.ts';
export { Sprite } from './sprite.ts';
export { escapeMarkup } from './text/markup.ts';
export { stopTweens, stopTweensByTag, Tween, tween } from './tween.ts';
export type { Easing } from './easing.ts';
export type { TweenOptions } from './tween.ts';
export type { Class, Color, Rect, Size, Vec2 } from './values.ts';
