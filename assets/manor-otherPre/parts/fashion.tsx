/*
 * Lays out the clothing page in two columns: the chosen outfit with its action at the left, and a
 * grid of outfits at the right. The left column spans -397 to -111 and the right one -98 to 398,
 * which fits the page width of 810.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  EDGE,
  Heading,
  ListView,
  Note,
  Picture,
  PictureButton,
  Sheet,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { FashionPage } from '#client/src/manor/view_fashionDialog/FashionPage.ts';

const { ui } = R.common;
const { scene } = R['manor-res'];

/**
 * Three buttons and two tags share one spot at the bottom and none starts inactive, so the code
 * that fills this column must leave just one of them visible.
 */
const Chosen = (): Element => (
  <node x={-254}>
    <Picture src={scene.meadow} w={286} h={500} />
    <Heading name="lbl_name" size={27} y={216} w={262} />
    <Picture name="role_Skin" w={220} h={330} y={30} />
    <Note name="lbl_desc" size={18} y={-152} w={266} h={26} />
    <node y={-204}>
      <TextButton name="btn_get" text="前往获取" w={200} />
      <TextButton name="btn_wear" text="穿戴" w={200} />
      <PictureButton name="btn_gold" face={ui.btn_jade_m} down={ui.btn_jade_m_down} w={200} h={72}>
        <Picture name="icon_gold" w={34} h={34} x={-48} y={4} />
        <ButtonText name="label" size={30} x={20} y={4} w={100} edge={EDGE.jade} />
      </PictureButton>
      <node name="nd_unGet">
        <Tag text="未获得" tone="plum" w={110} />
      </node>
      <node name="btn_wearing">
        <Tag text="穿戴中" tone="jade" w={110} />
      </node>
    </node>
  </node>
);

/**
 * `w` and `h` come after the spread place, so a caller can move the page but not resize it. Three
 * cells of 153 with two gaps of 8 take 475 of the list's 476, so a wider cell or gap breaks the
 * grid. `backgrounds` is an ordered pair, plain first and amber second, and its cast hides type
 * errors.
 */
export const Fashion = ({ name, ...place }: Place): Element => (
  <node name={name ?? 'FashionPage'} {...place} w={810} h={522}>
    <FashionPage backgrounds={[ui.sheet, ui.sheet_amber] as never} />
    <Chosen />
    <Well w={496} h={500} x={150} />
    <ListView name="sv_skins" w={476} h={480} x={150} columns={3} gap={8} render="onSkinListRender">
      <Sheet w={153} h={184}>
        <Picture name="icon_skin" w={112} h={112} y={20} />
        <Note name="lbl_name" size={18} bold y={-62} w={140} />
        <Picture name="nd_mask" src={ui.sign_lock} color={0x967563} w={28} h={28} x={54} y={66} />
        <node name="nd_wear" y={-34}>
          <Tag text="穿戴中" tone="jade" w={76} />
        </node>
      </Sheet>
    </ListView>
  </node>
);
