import { Palette } from '@/constants/palette';
import { pushPage } from '@/infra/router/push_page';
import { DateUtils } from '@/infra/util/date_utils';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import { Padding, State, Text, view } from '@/toolkit';
import { Divided, regular, ScrollingColumn, ToolPage } from '../tool_page';
import { HttpDB, type HttpRow } from './http_db';
import { HttpResponse } from './http_response';

/** The newest exchanges of the HTTP log, as they were when the page opened. */
class HttpListState extends State {
  private _rows: HttpRow[] = [];

  override initState() {
    this._loadData().catch(debugPrint);
  }

  build() {
    return (
      <ToolPage title="请求列表" action={{ text: '清空', onTap: () => void this._clear().catch(debugPrint) }}>
        <ScrollingColumn>{this._rows.map((row) => this._item(row))}</ScrollingColumn>
      </ToolPage>
    );
  }

  private _item({ _id, time, url, response, response_export }: HttpRow) {
    const page = <HttpResponse url={url} response={response} responseExport={response_export} />;
    return (
      <Divided key={_id}>
        <VTGestureDetector behavior="opaque" onTap={() => void pushPage(this.context, page)}>
          <Padding padding={{ horizontal: 16, vertical: 10 }}>
            <Text style={regular(13, Palette.text, 19)}>{`${DateUtils.date2MillString(time)}:\n${url}`}</Text>
          </Padding>
        </VTGestureDetector>
      </Divided>
    );
  }

  private async _loadData(): Promise<void> {
    const rows = await HttpDB.shared.queryAllResponse();
    this.setState(() => (this._rows = rows));
  }

  private async _clear(): Promise<void> {
    await HttpDB.shared.clear();
    await this._loadData();
  }
}

export const HttpList = view(HttpListState);
