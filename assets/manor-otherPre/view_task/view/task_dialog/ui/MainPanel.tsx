import { prefab } from '#engine';
import {
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  Reading,
  RewardCell,
  Sheet,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { MainPanel } from '#client/src/manor/view_task/MainPanel.ts';

export default prefab(() => (
  <node name="MainPanel" w={1000} h={440}>
    <MainPanel />
    <Well w={1000} h={440} />
    <node name="nd_mainUI" active={false}>
      <Sheet w={330} h={400} x={-315} />
      <Picture name="sp_pic" w={180} h={180} x={-315} y={40} />
      <Heading name="lbl_name" size={30} x={-315} y={-140} w={300} />
      <Heading name="lbl_task" size={34} align="left" x={-100} y={150} w={560} />
      <Progress name="pb_task" w={560} h={32} x={180} y={88}>
        <Figures name="lbl_pb" size={20} color={INK.white} edge={INK.main} />
      </Progress>
      <Note text="任务奖励" size={22} align="left" x={-100} y={36} />
      <ListView name="sv_reward" w={560} h={116} x={180} y={-42} across render="onListReward">
        <RewardCell size={104} />
      </ListView>
      <Reading name="lbl_levelTips" size={24} x={180} y={-150} w={500} h={40} active={false} />
      <TextButton name="btn_go" text="前往" tone="sky" x={180} y={-152} active={false} />
      <TextButton name="btn_get" text="领取" x={180} y={-152} active={false} />
      <Tag name="icon_done" text="已领取" x={180} y={-152} active={false} />
    </node>
    <node name="nd_mainTaskTips" active={false}>
      <Heading text="暂无可接取的主线任务" size={32} y={36} />
      <Reading text="通过农田种植，动物喂养，完成货栈订单既可获取经验提升庄园等级" size={24} y={-26} w={860} h={70} />
    </node>
  </node>
));
