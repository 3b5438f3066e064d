/*
 * Checks that secrets and phone numbers are masked in the forms a log may hold, while the text
 * around them and similar-looking text stay as they were.
 */
import { expect, test } from 'vitest';
import { redact } from './redact';

// `%253D` is "=" percent-encoded twice. In the last row, 1798290000000 stays because its 13 digits
// have no word boundary after the eleventh.
test.each([
  ['https://a.test/?access_token=abc&os=ios', 'https://a.test/?access_token=***&os=ios'],
  ['//a?url=b%253Faccess_token%253Dabc&c', '//a?url=b%253Faccess_token%253D***&c'],
  ['{"currentURL":"/?access_token=abc","a":1}', '{"currentURL":"/?access_token=***","a":1}'],
  ['{"x_vl_token":"abc","a":1}', '{"x_vl_token":"***","a":1}'],
  ['{"body":"{\\"sessionKey\\": \\"abc\\"}"}', '{"body":"{\\"sessionKey\\": \\"***\\"}"}'],
  ["Unexpected token '}' at 5", "Unexpected token '}' at 5"],
  ['?mobile=%2B8613800000001&a', '?mobile=***&a'],
  ['//a?url=b%3Fmobile%3D13800000001%26c', '//a?url=b%3Fmobile%3D***%26c'],
  ['手机号13800000001未注册 (+85251234567)', '手机号***未注册 (***)'],
  ['lesson 210200202 at 1798290000000', 'lesson 210200202 at 1798290000000'],
])('%s is logged as %s', (text, logged) => {
  expect(redact(text)).toBe(logged);
});
