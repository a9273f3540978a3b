import { type Element, Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Field, Figures, Heading, Note, Picture, Sheet, TextButton } from '#client/kit/index.ts';
import { ExchangeDialog } from '#client/shop/exchange/ExchangeDialog.ts';

const Line = ({
  name,
  label,
  text,
  hint,
  y,
  length,
}: Record<'name' | 'label' | 'text' | 'hint', string> & LineProps) => (
  <node y={y}>
    <Note name={label} text={text} size={21} bold align="right" x={-142} />
    <Field name={name} w={340} x={40} hint={hint} maxLength={length} />
  </node>
);
interface LineProps {
  y: number;
  length: number;
}

const Goods = (): Element => (
  <Sheet tone="amber" w={230} h={290} x={-252} y={30}>
    <Picture name="reward_sp" w={110} h={110} y={56} />
    <Heading name="reward_label" size={24} y={-36} w={206} />
    <node h={40} y={-92}>
      <Layout resize="container" spacingX={6} />
      <Picture src={R.common.public.items[2]} w={38} h={38} />
      <Figures name="price_label" size={28} />
    </node>
  </Sheet>
);

export default prefab(() => (
  <node name="exchangeDialog">
    <ExchangeDialog />
    <DialogFrame size="m" title="奖品详情">
      <Goods />
      <node x={132}>
        <Line
          name="phoneEditbox"
          label="phone_tips_labelnode"
          text="电话:"
          hint="请输入您的电话号码"
          y={130}
          length={20}
        />
        <node name="nd_address">
          <Line
            name="nameEditbox"
            label="name_tips_labelnode"
            text="收件人:"
            hint="请输入您的姓名"
            y={52}
            length={20}
          />
          <Line
            name="addressEditbox"
            label="address_tips_labelnode"
            text="住址:"
            hint="请输入您的地址"
            y={-26}
            length={80}
          />
        </node>
        <Sheet name="tips_labelnode" w={446} h={200} x={-12} y={-15} active={false}>
          <Note text="话费将在1分钟之内充值到您的手机,请留意充值成功短信" size={24} w={380} />
        </Sheet>
      </node>
      <TextButton name="btn_sure" text="确 定" y={-182} />
    </DialogFrame>
  </node>
));
