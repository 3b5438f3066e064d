/** Offers the message to each bridge object that a page may define, until one of them takes it. */
const DELIVER = `(function (data) {
  function checkResultFailed(res) {
    try { res = JSON.parse(res); } catch (error) {}
    if (res === 'no function') return true;
    return typeof res === 'object' && res !== null && (res.__err_code === 'cb404' || res.__err_code === 'ev404');
  }
  function updateData(data) {
    if (data.__params.__data) {
      data.__params.data = data.__params.__data;
      delete data.__params.__data;
    }
  }
  var result = JSON.stringify('no function');
  var _tmpData = JSON.parse(JSON.stringify(data));
  if (window.JSBridge && window.JSBridge._handleMessageFromApp) {
    updateData(_tmpData);
    result = window.JSBridge._handleMessageFromApp(_tmpData);
  }
  if (checkResultFailed(result) && window.Native2JSBridge && window.Native2JSBridge._handleMessageFromApp) {
    updateData(_tmpData);
    result = window.Native2JSBridge._handleMessageFromApp(_tmpData);
  }
  if (checkResultFailed(result) && window.VelmoraJSBridge && window.VelmoraJSBridge._handleMessageFromVelmora) {
    result = window.VelmoraJSBridge._handleMessageFromVelmora(data);
  }
  return result;
})(`;

/** Legal in a JSON string, but the end of a line in older scripts, or of the script if a host embeds it in HTML. */
const UNSAFE_IN_SCRIPT = /[<\u2028\u2029]/g;

/** Returns the script that hands a reply or an event to the page. */
export function deliveryScript(message: object): string {
  const escaped = (char: string) => `\\u${char.charCodeAt(0).toString(16).padStart(4, '0')}`;
  return `${DELIVER}${JSON.stringify(message).replace(UNSAFE_IN_SCRIPT, escaped)})`;
}
