import { expect, onTestFinished, test, vi } from 'vitest';
import { instantiate } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameData } from '#client/core/data/GameData.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { newProps } from '#client/core/data/table/props.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { res } from '#client/framework/res/res-root.ts';
import '#client/room/index.ts';
import { openGame, standIn } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern } from '#protocol/cards.ts';
import { model } from '../tableinfo/RData.ts';
import { RoomAddTionPropInfoItem } from './RoomAddTionPropInfoItem.ts';

test('shows how much of a prop is left, and opens the shop', async () => {
  const stage = await openGame();
  apc.game = new GameData();
  const loading = res.load(R['room-coreAssets'].prefab.newRoom);
  await stage.run(0.1);
  const prefab = (await loading).value!;
  onTestFinished(() => {
    SwitchControl.varsionShield = 1;
    TabelState.resetMainStatus();
    model.propInfo = newProps();
    model.remeberinfo.isShow = false;
    model.readRoomObj.hasCounter = 0;
    res.release(prefab);
  });
  SwitchControl.varsionShield = 0;
  standIn('RoomBuyPropDialog', UIDialog);
  model.propInfo = newProps();
  const source = instantiate(prefab).getComponentInChildren(RoomAddTionPropInfoItem)!.node;
  const slot = instantiate(source).getComponent(RoomAddTionPropInfoItem)!;
  stage.canvas.addChild(slot.node);
  slot.runInit('count_cardRecord');
  const { count_cardRecord: counter } = model.propInfo;
  const shown = async () => {
    await stage.run(0.1);
    return slot.label.string;
  };
  expect(await shown()).toBe('购买');
  counter.count = 12_000;
  expect(await shown()).toBe('1.2万');
  counter.endtime = Math.floor(Date.now() / 1000) + 90_061;
  expect([await shown(), slot.getIsCanUse()]).toEqual(['1天', true]);

  const open = vi.spyOn(ui, 'open').mockResolvedValue(null);
  const heard = vi.fn();
  slot.retainer.on('CONTROL_REMEBER', heard, slot);
  stage.tap(slot.node);
  await stage.run(0.1);
  model.remeberinfo.isShow = true;
  TabelState.setMainStatus(GameState.InGame);
  stage.tap(slot.node);
  expect([open.mock.calls.length, heard.mock.calls.length]).toEqual([0, 1]);
  Object.assign(counter, { count: 0, endtime: 0 });
  model.remeberinfo.isShow = false;
  await stage.run(0.3);
  stage.tap(slot.node);
  await stage.run(0.3);
  expect(open).toHaveBeenCalledTimes(1);

  // The shop does not offer a look at cards that stay face down.
  model.gamePattern = GamePattern.BLOOD;
  slot.runInit('count_firstlook');
  stage.tap(slot.node);
  await stage.run(0.3);
  expect(open).toHaveBeenCalledTimes(1);
  model.gamePattern = GamePattern.CLASSIC;

  // In friend rooms, a running card counter can also be folded and unfolded. A free counter is not sold.
  slot.runInit('friendCardRecord');
  model.remeberinfo.isShow = true;
  await stage.run(0.3);
  stage.tap(slot.node);
  model.remeberinfo.isShow = false;
  model.readRoomObj.hasCounter = 1;
  slot.runInit('friendCardRecord');
  await stage.run(0.3);
  stage.tap(slot.node);
  await stage.run(0.3);
  expect([open.mock.calls.length, heard.mock.calls.length, slot.label.string]).toEqual([1, 2, '免费']);
});
