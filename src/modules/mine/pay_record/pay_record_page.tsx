/** The learner's membership purchases, and the days that each one added. */
import { Palette } from '@/constants/palette';
import { $zh as strings } from '@/generated/i18n';
import { VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { askServer } from '@/infra/util/ask_server';
import { EmptyView } from '@/infra/widget/loading/error';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { ReqOfGetVIPPurchaseRecords, type VIPPurchaseRecord, VIPPurchaseStatus } from '@/protocol/common';
import {
  Box,
  Column,
  Expanded,
  Flexible,
  ListView,
  Picture,
  RichText,
  Row,
  Text,
  TextSpan,
  TextStyle,
  view,
} from '@/toolkit';

const ROW_HEIGHT = 83;
const color = Palette.slate;
const daysStyle = new TextStyle({ fontFamily: 'DINPro', fontSize: 24, fontWeight: 700, color });
const dateStyle = regular(12, Palette.textHint);
const refundStyle = regular(12, 0xfffa634b);

class PayRecordListPageState extends VTNetPageMixin(VTLifecycleState) {
  private _records: readonly VIPPurchaseRecord[] = [];

  override initState() {
    super.initState();
    void this.loadData();
  }

  override async request() {
    const response = await askServer((api) => api.GetVipPurchaseRecords(new ReqOfGetVIPPurchaseRecords()));
    return () => {
      if (response?.errNo !== 0) return this.setNetErrorState();
      this._records = response.records;
      this.setNormalState();
    };
  }

  override buildAppBar() {
    return <VTAppBar titleText={strings.pay_record} />;
  }

  buildDataWidget() {
    const records = this._records;
    if (records.length === 0) return <EmptyView />;
    const buildRow = (index: number) => <PayRecordCell record={records[index]!} />;
    return <ListView clamping itemCount={records.length} itemExtent={ROW_HEIGHT} itemBuilder={buildRow} />;
  }
}

export const PayRecordListPage = view(PayRecordListPageState);

function PayRecordCell({ record }: { record: VIPPurchaseRecord }) {
  const isRefunded = record.purchaseStatus === VIPPurchaseStatus.VIP_PURCHASE_STATUS_REFUND;
  const days = [
    new TextSpan({ text: '+', style: medium(18, color) }),
    new TextSpan({ text: ` ${record.days}`, style: daysStyle }),
    new TextSpan({ text: strings.pay_record_day, style: medium(12, color) }),
  ];
  return (
    <Box margin={{ left: 20 }} padding={{ right: 20 }} border={{ bottom: { color: Palette.divider, width: 0.5 } }}>
      <Row cross="start" gap={20}>
        <Expanded>
          <Box padding={{ top: 20 }}>
            <Column mainSize="min" cross="start" gap={5}>
              <Row gap={5}>
                <Flexible>
                  <Text style={medium(16, color)} maxLines={1} overflow="ellipsis">
                    {record.title}
                  </Text>
                </Flexible>
                {record.isFree && (
                  <Picture src="assets/images/pay_record/experience_time.png" width={54} height={20} fit="fill" />
                )}
              </Row>
              <Text style={dateStyle}>{dateText(record.purchaseUnixSec)}</Text>
            </Column>
          </Box>
        </Expanded>
        <Box padding={{ top: isRefunded ? 14 : 24 }}>
          <Column mainSize="min" cross="end">
            <RichText text={new TextSpan({ children: days })} />
            {isRefunded && <Text style={refundStyle}>{strings.pay_record_refund}</Text>}
          </Column>
        </Box>
      </Row>
    </Box>
  );
}

function dateText(unixSeconds: bigint): string {
  const date = new Date(Number(unixSeconds) * 1000);
  const { date_year, date_month, date_day } = strings;
  return `${date.getFullYear()}${date_year}${date.getMonth() + 1}${date_month}${date.getDate()}${date_day}`;
}
