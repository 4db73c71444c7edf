#pragma once
#include "engine/Engine.h"

namespace Novaru::Core {

/// The base of services whose running work is cancelled when they are disposed.
class DisposableWithCts : public engine::Service {
protected:
    /// The token that Dispose cancels; it is never renewed.
    const engine::CancelToken& Token() const { return _token; }
    /// A source that also cancels with this service, and with the given token.
    engine::CancelSource CreateLinkedTokenSource(const engine::CancelToken& token = {}) const {
        return {_token, token};
    }

    void Dispose() override {
        _cts.Cancel();
        DisposeInternal();
    }
    virtual void DisposeInternal() {}

private:
    engine::CancelSource _cts;
    engine::CancelToken _token = _cts.Token();
};

}  // namespace Novaru::Core
