import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { DialogFrame, ListView, Picture, Tag, TextButton, Well } from '#client/kit/index.ts';
import { FaceItem } from './FaceItem.ts';

const { ui } = R.common;

/** Layout of a `FaceDialog`. */
export const FaceFrame = ({ title, cancel }: { title: string; cancel: string }): Element => (
  <DialogFrame title={title} w={820} h={560}>
    <Well w={740} h={376} y={22} />
    <ListView name="list" w={716} h={356} y={22} columns={6} gap={12} render="onHeadRender">
      <Picture name="cell" src={ui.cell_common} w={109} h={109}>
        <FaceItem />
        <Button tween_transition />
        <Picture name="node_face" w={80} h={80} y={4} />
        <Picture name="select" src={ui.cell_chosen} w={109} h={109} active={false} />
        <Tag name="use" text="使用中" tone="leaf" w={72} y={-38} active={false} />
      </Picture>
    </ListView>
    <TextButton name="btn_cancel" text={cancel} tone="wood" x={-130} y={-218} />
    <TextButton name="btn_sure" text="确 定" x={130} y={-218} />
  </DialogFrame>
);
