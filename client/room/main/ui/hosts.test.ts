// Checks that parts of the table that only some host apps have, or that move there, cover nothing else.

import { expect, onTestFinished, test, vi } from 'vitest';
import { display, instantiate, type Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import { view } from '#client/framework/view/View.ts';
import '#client/room/index.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { RoomDateTaskControl } from '../../activity/task/RoomDateTaskControl.ts';
import { RoomBottomAroundTop } from '../bottom/RoomBottomAroundTop.ts';
import { ButtonBoxSet } from './ButtonBoxSet.ts';
import { LabelChange } from './LabelChange.ts';
import { RoomTipsInfoArea } from './RoomTipsInfoArea.ts';

async function openTable() {
  vi.spyOn(socketSend, 'getSecondHallInfo').mockResolvedValue(null as never);
  const stage = await openGame();
  display.setFrame({ width: 844, height: 390, pixelRatio: 1, insets: { left: 0, right: 0, top: 0, bottom: 0 } });
  view.adapter.onResize();
  const loading = res.load(R['room-coreAssets'].prefab.newRoom);
  await stage.run(0.1);
  const node = instantiate((await loading).value!);
  stage.canvas.addChild(node);
  await stage.run(0.1);
  return { node, stage };
}

function isOver(one: Node, other: Node): boolean {
  const [a, b] = [one.getBoundingBoxToWorld(), other.getBoundingBoxToWorld()];
  const isBeside = a.x >= b.x + b.width || b.x >= a.x + a.width;
  return !isBeside && a.y < b.y + b.height && b.y < a.y + a.height;
}

test('has room for the way back to the karaoke app, at the foot and in the menu', async () => {
  const { PFID } = game;
  onTestFinished(() => void (game.PFID = PFID));
  game.PFID = ChannelType.Ksong;
  const { node, stage } = await openTable();
  const foot = node.getComponentInChildren(RoomBottomAroundTop)!;
  const tasks = node.getComponentInChildren(RoomDateTaskControl)!.node;
  expect(foot.btn_toKsong.activeInHierarchy).toBe(true);
  const neighbours = [tasks, foot.lbl_time.node, foot.battery.node, foot.btn_gameRecord];
  expect(neighbours.filter((part) => isOver(foot.btn_toKsong, part)).map(({ name }) => name)).toEqual([]);

  const { nd_menu: menu } = node.getComponentInChildren(ButtonBoxSet)!;
  menu.onControl();
  await stage.run(0.3);
  const { btn_toKsong: last } = menu;
  expect(last.getBoundingBoxToWorld().y).toBeGreaterThan(last.parent!.getBoundingBoxToWorld().y);
});

test('shows the price of the hand below the multiple if the host has a menu button', async () => {
  onTestFinished(() => void Object.assign(sys, { Width: 0, Height: 0, menuButton: null }));
  Object.assign(sys, { Width: 844, Height: 390, menuButton: { left: 747, top: 8, width: 87, height: 32 } });
  const { node, stage } = await openTable();
  const tips = node.getComponentInChildren(RoomTipsInfoArea)!;
  tips.showRoomInfoTips();
  await stage.run(1);
  expect(tips.nd_bgTips.activeInHierarchy).toBe(true);
  const multiple = node.getComponent(LabelChange)!.Multiple_Label.node.parent!;
  expect(isOver(tips.nd_bgTips, multiple)).toBe(false);
});
