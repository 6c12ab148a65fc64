import { expect, test } from 'vitest';
import { buildConnectorWsUrl } from './serverAddress';

test.each([
  ['https://Tovrane.example', 'wss://tovrane.example/ws/connectors'],
  ['http://localhost:3000/base/?a=b', 'ws://localhost:3000/base/ws/connectors'],
  ['ws://localhost/x//', 'ws://localhost/x/ws/connectors'],
])('%s is reached at %s', (address, socketAddress) => {
  expect(buildConnectorWsUrl(address)).toBe(socketAddress);
});

test.each([
  [' ', 'Server URL is required'],
  ['tovrane', 'Invalid server URL: tovrane'],
  ['ftp://tovrane.example', 'Unsupported server URL scheme "ftp:". Use http:// or https://.'],
  ['https://robin@tovrane.example', 'must not contain embedded credentials'],
  ['https://tovrane.example/#a', 'must not contain a #fragment'],
])('%j is no address: %s', (address, reason) => {
  expect(() => buildConnectorWsUrl(address)).toThrow(reason);
});
