import { runInNewContext } from 'node:vm';
import { afterEach, expect, test, vi } from 'vitest';
import { debugPrinter, PlatformError } from '@/platform';
import { type BridgeHandler, JavascriptBridgeEngine, ResultCode } from './bridge_engine';
import { deliveryScript } from './delivery_script';

afterEach(() => void vi.unstubAllGlobals());

/** An engine on a trusted page that runs the delivered scripts. */
function connect(handler: BridgeHandler = (params, reply) => reply({ echo: params.text }, ResultCode.success)) {
  const received: string[] = [];
  const window = { JSBridge: { _handleMessageFromApp: (message: object) => received.push(JSON.stringify(message)) } };
  const engine = new JavascriptBridgeEngine({ bridgeIsPermitted: (_, url) => url === 'trusted' });
  engine.webViewController = { evaluateJavascript: async (script) => runInNewContext(script, { window }) };
  engine.pageUrl = 'trusted';
  engine.registerBridge('echo', handler);
  const post = (message: object) => engine.bridgeChannel.onMessageReceived(JSON.stringify(message));
  return { engine, received, post };
}

test("a reply keeps the page's own members in their places; an event has its name as id", () => {
  const { engine, received, post } = connect();
  post({ id: 1, __params: { bridgeName: 'echo', text: 'a' }, last: true });
  post({ id: 2, __params: { bridgeName: 'constructor' } });
  post({ id: 3, __params: {} });
  engine.fireEvent('shown');
  expect(received).toEqual([
    '{"id":1,"__params":{"code":1,"data":{"echo":"a"}},"last":true}',
    '{"id":2,"__params":{"code":-2}}',
    '{"id":3,"__params":{"code":-2}}',
    '{"__callback_id":"shown","__event_id":"shown","__msg_type":"event","__params":{"code":1,"data":{}}}',
  ]);
});

test('no text breaks out of the delivery script', () => {
  const text = `"});throw 1;//'\\\n\u2028\u2029</script><!--\ud800`;
  const { received, post } = connect();
  post({ [text]: text, __params: { bridgeName: 'echo', text } });
  expect(JSON.parse(received[0]!)).toEqual({ [text]: text, __params: { code: 1, data: { echo: text } } });
  expect(deliveryScript({ text })).not.toMatch(/[<\u2028\u2029]/);
});

test('the delivery script tries the next bridge object only if one declines', () => {
  const taken: string[] = [];
  const taking = (name: string, result: unknown) => () => taken.push(name) && result;
  const deliver = (second: unknown) => {
    const window = {
      JSBridge: { _handleMessageFromApp: taking('first', '{"__err_code":"cb404"}') },
      Native2JSBridge: { _handleMessageFromApp: taking('second', second) },
      VelmoraJSBridge: { _handleMessageFromVelmora: taking('third', null) },
    };
    runInNewContext(deliveryScript({ __params: {} }), { window });
    return taken.splice(0);
  };
  expect(deliver(null)).toEqual(['first', 'second']);
  expect(deliver({ __err_code: 'ev404' })).toEqual(['first', 'second', 'third']);
});

test('a page that has navigated away gets no late reply, no event and no method', () => {
  const handler = vi.fn<BridgeHandler>();
  const { engine, received, post } = connect(handler);
  post({ __params: { bridgeName: 'echo' } });
  engine.pageUrl = 'foreign';
  handler.mock.calls[0]![1]({ token: 'secret' }, ResultCode.success);
  const errorHandler = vi.fn();
  engine.fireEvent('back', undefined, { errorHandler });
  post({ __params: { bridgeName: 'echo', currentURL: 'trusted' } });
  expect(received).toEqual(['{"__params":{"code":-2}}']);
  expect(handler).toHaveBeenCalledOnce();
  expect(errorHandler).toHaveBeenCalledOnce();
});

test('after dispose a reply is dropped and an event throws', () => {
  const handler = vi.fn<BridgeHandler>();
  const { engine, received, post } = connect(handler);
  post({ __params: { bridgeName: 'echo' } });
  engine.dispose();
  handler.mock.calls[0]![1](undefined, ResultCode.success);
  expect(received).toEqual([]);
  expect(() => engine.fireEvent('shown')).toThrow();
});

const MALFORMED = ['{', '[]', '{}', '{"__params":1}', '{"__params":{"bridgeName":1}}'];

test.each(MALFORMED)('%s is dropped, and reported if the page is trusted', (text) => {
  vi.stubGlobal('reportError', vi.fn());
  const { engine, received } = connect();
  engine.bridgeChannel.onMessageReceived(text);
  expect(received).toEqual([]);
  expect(reportError).toHaveBeenCalledOnce();
});

test.each([...MALFORMED, '{"__params":{"bridgeName":"echo"}}'])(
  '%s from an untrusted page leaves no trace in reports and logs',
  async (text) => {
    vi.stubGlobal('reportError', vi.fn());
    const print = vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
    const { engine } = connect();
    engine.pageUrl = 'foreign';
    engine.webViewController = { evaluateJavascript: () => Promise.reject(new TypeError('no text')) };
    engine.bridgeChannel.onMessageReceived(text);
    await new Promise((resolve) => setTimeout(resolve));
    expect([reportError, print].flatMap((sink) => vi.mocked(sink).mock.calls)).toEqual([]);
  },
);

test('a reply that cannot be delivered does not crash', async () => {
  vi.stubGlobal('reportError', vi.fn());
  const print = vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  const { engine, post } = connect();
  engine.webViewController = { evaluateJavascript: () => Promise.reject(new PlatformError('gone')) };
  post({ __params: { bridgeName: 'echo' } });
  await vi.waitFor(() => expect(print).toHaveBeenCalled());
  expect(reportError).not.toHaveBeenCalled();
});
