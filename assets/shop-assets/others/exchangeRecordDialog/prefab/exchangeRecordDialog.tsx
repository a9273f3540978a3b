import { prefab } from '#engine';
import { DialogFrame, ListView, Note, Nothing, Reading, Row, Well } from '#client/kit/index.ts';
import { ExchangeRecordDialog, ExchangeRecordItem } from '#client/shop/exchange/ExchangeRecordDialog.ts';

const COLUMNS = [
  ['奖品', -300],
  ['状态', 20],
  ['兑换时间', 300],
] as const;

export default prefab(() => (
  <node name="exchangeRecordDialog">
    <ExchangeRecordDialog />
    <DialogFrame title="兑奖记录">
      {COLUMNS.map(([text, x]) => (
        <Note text={text} size={22} bold x={x} y={206} />
      ))}
      <Well w={1000} h={444} y={-42} />
      <ListView name="recordList" render="onRow" w={980} h={414} y={-42} gap={6}>
        <node w={980} h={64}>
          <ExchangeRecordItem />
          <Row name="bg" w={980} h={64} />
          <Reading name="reward_label" x={-300} w={340} h={40} />
          <Reading name="state_label" x={20} />
          <Reading name="date_label" x={300} />
        </node>
      </ListView>
      <Nothing name="norecord" text="您还没有兑奖记录哦！" y={-42} />
    </DialogFrame>
  </node>
));
