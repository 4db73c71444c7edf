#pragma once
#include "engine/Engine.h"

namespace engine {
class Bundle;
}

/// The load of one bundle.
class DownloadBundleOperation : public engine::Object {
public:
    explicit DownloadBundleOperation(std::string bundleName) : _bundleName(std::move(bundleName)) {}
    const std::string& BundleName() const { return _bundleName; }
    /// None before it is done, and after a failure.
    const std::shared_ptr<engine::Bundle>& Result() const { return _result; }
    bool IsDone() const { return _isDone; }
    float Progress() const { return _isDone ? 1 : 0; }
    const std::string& Error() const { return _error; }
    bool HasError() const { return !_error.empty(); }

    /// A failure is logged and kept, not thrown.
    engine::Task<> DownloadAsync();

    /// How many references the bundle gets when it is registered.
    int RefCount = 1;

private:
    std::string _bundleName, _error;
    std::shared_ptr<engine::Bundle> _result;
    bool _isDone = false;
};
