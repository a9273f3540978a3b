/*
 * Holds the rule texts of all activities in one dialog. Each entry of ACTIVITY_RULES becomes an
 * inactive node named after its key, so showing a rule means activating the node with that key.
 */
import { BlockInput, prefab, Sprite } from '#engine';
import { ACTIVITY_RULES } from '#client/activity/rulesDialog/activityRules.ts';
import { Rules_Dialog } from '#client/activity/rulesDialog/Rules_Dialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { CloseButton, LongText, Ribbon, Veil } from '#client/kit/index.ts';

/**
 * The panel's background carries BlockInput so that touches on it do not pass to the Veil behind.
 * Renaming a key in ACTIVITY_RULES also renames its node.
 */
export default prefab(() => (
  <node name="RulesDialog">
    <Rules_Dialog />
    <Veil />
    <node name="nd_main">
      <node name="dialog_out_bg" w={890} h={560}>
        <Sprite spriteFrame={R.common.ui.dialog} />
        <BlockInput />
      </node>
      <node name="nd_rules">
        {Object.entries(ACTIVITY_RULES).map(([name, text]) => (
          <node name={name} active={false}>
            <LongText w={740} h={380} y={-10} text={text} size={24} />
          </node>
        ))}
      </node>
      <node name="title" y={255}>
        <Ribbon w={380} />
      </node>
      <CloseButton name="close_btn" x={434} y={256} />
    </node>
  </node>
));
