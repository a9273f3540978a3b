/*
 * Builds the room's drop-down menu from a table of entries. The node starts inactive and has its
 * anchor at the top, as has the sheet within, so the sheet grows downwards as the layout fits it
 * to its rows.
 */
import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Note, Picture, PictureButton, RedDot } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { RoomBtnMenu } from '#client/room/main/ui/RoomBtnMenu.ts';

const { ui } = R.common;

/**
 * Name of the node, caption and sign, in order from the top. `btn_pack` is treated apart: its
 * picture keeps its own colours and it gets a red dot. Six rows make the sheet 6 * 54 + 5 + 26 =
 * 355 high.
 */
const ENTRIES = [
  ['btn_quit', '返回大厅', ui.sign_back],
  ['btn_setting', '设置', ui.sign_sound],
  ['btn_pack', '背包', R.common.public.texture.prop.icon_propBag],
  ['btn_rules', '玩法规则', ui.sign_help],
  ['btn_quitRoom', '退出房间', ui.sign_exit],
  ['btn_toKsong', '返回K歌', ui.sign_next],
] as const;

/** The menu, which unrolls downwards. `quit` is the caption of its first entry. */
export const RoomMenu = ({ quit, ...place }: Place & { quit?: string }): Element => (
  <node {...place} w={200} h={300} anchorY={1} active={false}>
    <RoomBtnMenu />
    <node name="mask" />
    <Picture name="nd_entries" src={ui.sheet} w={200} anchorY={1}>
      <Layout type="vertical" resize="container" spacingY={1} padding={{ top: 12, bottom: 14 }} />
      {ENTRIES.map(([name, text, sign]) => (
        <PictureButton name={name} face={ui.row} w={176} h={54}>
          <Picture src={sign} w={30} h={30} x={-62} color={name === 'btn_pack' ? 0xffffff : 0x8a6656} />
          <Note
            name="label"
            text={(name === 'btn_quit' && quit) || text}
            size={20}
            bold
            align="left"
            x={-36}
            color={0x5b3526}
          />
          {name === 'btn_pack' && <RedDot x={76} y={16} active={false} />}
        </PictureButton>
      ))}
    </Picture>
  </node>
);
