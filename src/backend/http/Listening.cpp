#include "backend/http/Listening.h"

#include <sys/resource.h>

#include "engine/network/SocketAddress.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

std::string Listening::LocalAddress() const {
    if (EqualsIgnoringCase(host, "localhost")) return LOOPBACK;
    return IsNumericHost(host) && IsLoopbackAddress(host) ? host : "::";
}

void RaiseLimitOfOpenFiles() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

}  // namespace backend
