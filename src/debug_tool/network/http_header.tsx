import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { developerNetwork } from '@/network_config';
import { debugPrint } from '@/platform';
import {
  Checkbox,
  Column,
  Expanded,
  ListTile,
  OutlinedTextField,
  Padding,
  RaisedButton,
  Row,
  State,
  TextEditingController,
  view,
} from '@/toolkit';
import { Divided, ScrollingColumn, ToolPage } from '../tool_page';

/** An HTTP token, one colon, and printable ASCII. With any other header, a host may refuse every request. */
const HEADER_ENTRY = /^[\w!#$%&'*+.^`|~-]+:[\t -9;-~]*$/;

const { debugHeaderKVMap } = developerNetwork;

/** Extra request headers as "name:value" entries. The entries are stored; their ticks last until the app ends. */
class HttpHeaderState extends State {
  private readonly _controller = this.own(new TextEditingController());
  private _entries: string[] = [];

  override initState() {
    this._loadInfo().catch(debugPrint);
  }

  build() {
    const add = () => void this._onAdd(this._controller.text).catch(debugPrint);
    return (
      <ToolPage title="http header">
        <Column cross="stretch">
          <Padding padding={16}>
            <Row gap={12}>
              <Expanded>
                <OutlinedTextField
                  controller={this._controller}
                  hint="add header,格式 k:v"
                  autocorrect={false}
                  padding={8}
                  onSubmitted={(text) => {
                    // Only the name: a header's value can be a secret.
                    debugPrint(`submit ${text.split(':')[0]}`);
                    add();
                  }}
                />
              </Expanded>
              <RaisedButton text="Add" onTap={add} />
            </Row>
          </Padding>
          <Expanded>
            <ScrollingColumn>{this._entries.map((entry) => this._item(entry))}</ScrollingColumn>
          </Expanded>
        </Column>
      </ToolPage>
    );
  }

  private _item(entry: string) {
    const tick = (ticked: boolean) => this.setState(() => debugHeaderKVMap.set(entry, ticked));
    const checkbox = <Checkbox value={debugHeaderKVMap.get(entry) ?? false} semanticsLabel={entry} onChanged={tick} />;
    return (
      <Divided key={entry}>
        <ListTile title={entry} trailing={checkbox} />
      </Divided>
    );
  }

  private async _loadInfo(): Promise<void> {
    const entries = (await SpUtil.getInstance()).getStringList(SpKeys.debugHeaderKV) ?? [];
    this.setState(() => (this._entries = entries));
  }

  private async _onAdd(text: string): Promise<void> {
    if (!HEADER_ENTRY.test(text)) return this._refuse('header 格式不对， 以K:V 形式添加');
    // Waits for the store first, so that an early tap can't replace the stored entries.
    const store = await SpUtil.getInstance();
    const stored = store.getStringList(SpKeys.debugHeaderKV) ?? [];
    if (debugHeaderKVMap.has(text) || stored.includes(text)) return this._refuse('header 已存在');
    debugHeaderKVMap.set(text, true);
    this.setState(() => (this._entries = [...stored, text]));
    await store.putStringList(SpKeys.debugHeaderKV, [...stored, text]);
  }

  private _refuse(reason: string): void {
    ToastUtil.showShortToast(reason);
    this._controller.clear();
  }
}

export const HttpHeader = view(HttpHeaderState);
