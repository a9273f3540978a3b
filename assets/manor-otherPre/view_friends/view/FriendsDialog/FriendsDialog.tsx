/*
 * Builds the friends dialog: three tabs down the left side and, beside them, the panels for the
 * friend list, adding friends and friend news. The three panels are mounted together under
 * uiPanel, so choosing a tab is a matter of showing one of them and hiding the others.
 */
import { prefab } from '#engine';
import { DialogFrame, LitTab, RedDot, Tag } from '#client/kit/index.ts';
import { FriendsDialog } from '#client/src/manor/view_friends/FriendsDialog.ts';
import { AddPanelNode } from '../../../parts/friends/addPanel.tsx';
import { FriendsPanelNode } from '../../../parts/friends/friendsPanel.tsx';
import { NewsPanelNode } from '../../../parts/friends/newsPanel.tsx';

/**
 * Tabs and panels are listed in the same order; keep them matched when adding one. Tabs step down
 * by 86, giving y offsets 0, -86 and -172. The news tab alone also gets a help tag, which nearly
 * covers its red dot when both are shown.
 */
export default prefab(() => (
  <node name="FriendsDialog">
    <FriendsDialog />
    <DialogFrame title="好友">
      <node name="tabs" x={-422} y={180}>
        {['好友列表', '添加好友', '好友动态'].map((text, index) => (
          <LitTab side text={text} mark="btn_select" w={198} y={-86 * index}>
            <RedDot x={88} y={28} active={false} />
            {index === 2 && <Tag name="nd_help" text="求助" tone="coral" w={52} x={74} y={28} active={false} />}
          </LitTab>
        ))}
      </node>
      <node name="uiPanel" x={100}>
        <FriendsPanelNode />
        <AddPanelNode />
        <NewsPanelNode />
      </node>
    </DialogFrame>
  </node>
));
