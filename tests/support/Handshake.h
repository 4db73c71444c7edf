#pragma once
#include "engine/network/HttpHeaders.h"

/// The headers with which a stranger asks a server for a web socket.
inline engine::HttpHeaders WebSocketRequest() {
    engine::HttpHeaders request;
    request.Add("Host", "server");
    request.Add("Upgrade", "websocket");
    request.Add("Connection", "upgrade");
    request.Add("Sec-WebSocket-Key", "AAAAAAAAAAAAAAAAAAAAAA==");
    request.Add("Sec-WebSocket-Version", "13");
    return request;
}
