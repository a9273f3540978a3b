/*
 * Builds the opening scene on a 1334 by 750 canvas. The canvas node carries the Stage component,
 * which receives the overlay prefabs, while a decorated background fills the screen behind a small
 * form with an account field and an enter button. Siblings are drawn in order, so the background
 * has to stay ahead of nd_stagebackGround and the form. The Widget pins nd_bg to all four edges
 * with offsets of 0, so it follows the canvas size.
 */
import { Camera, type Element, prefab, SceneAsset, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Backdrop, Doll, Edge, Field, Note, Picture, Sheet, TextButton } from '#client/kit/index.ts';
import { Stage } from '#client/src/boot/Stage.ts';

const { bg_login, logo, rays, garland, farmer, farmgirl, landlord } = R.RLogin.texture;

/** The backdrop until the first scene opens. */
const Welcome = (): Element => (
  <>
    <Backdrop src={bg_login} />
    <Edge left={0} top={0}>
      <Picture src={garland} x={210} y={-70} />
    </Edge>
    <Edge right={0} top={0}>
      <Picture src={garland} x={-210} y={-70} scaleX={-1} />
    </Edge>
    <Picture src={rays} w={900} h={900} y={205} opacity={178} />
    <Doll src={farmer} x={-337} y={-186} scale={0.9} after={0.4} />
    <Doll src={farmgirl} x={337} y={-186} scale={0.9} after={0.8} />
    <Picture src={logo} y={237} scale={1.06} />
    <Doll src={landlord} x={0} y={-186} scale={0.9} after={0} />
  </>
);

/**
 * These prefabs are handed to Stage through its pre_ properties instead of being placed in the
 * scene, so none of them is part of the canvas tree at the start.
 */
const { toast, waits, netTips, flyCoin, achievementReach } = R.common.overlay;

/** The first scene: every screen opens on its canvas. */
export default new SceneAsset(
  prefab(() => (
    <node name="Canvas" w={1334} h={750}>
      <Stage
        pre_toast={toast}
        pre_waits={waits}
        pre_netTips={netTips}
        pre_flyCoin={flyCoin}
        pre_achievementReach={achievementReach}
      />
      <node name="Main Camera">
        <Camera />
      </node>
      <node name="nd_bg">
        <Widget left={0} right={0} top={0} bottom={0} />
        <Welcome />
      </node>
      <node name="nd_stagebackGround" />
      <Sheet name="nd_developer" w={660} h={104} y={-265}>
        <Field name="edit_account" w={370} h={64} x={-120} y={2} hint="给自己起个名字" maxLength={20} />
        <TextButton name="btn_enter" text="进入游戏" w={220} x={196} y={2} />
        <Sheet name="nd_forceToHall" w={320} h={60} y={88}>
          <Note text="新号是否进大厅0否1是" x={-146} align="left" />
          <Field name="edit_forceToHall" w={80} h={44} x={110} />
        </Sheet>
      </Sheet>
    </node>
  )),
);
