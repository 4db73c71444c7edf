#include "platform/Build.h"

#include <mutex>

#include "platform/Setting.h"

namespace platform {

BuildFacts& Build() {
    static std::mutex mutex;  // the log asks from workers, too
    static engine::PerRun<std::optional<BuildFacts>> build;
    const std::scoped_lock lock(mutex);
    if (*build) return **build;

    BuildFacts facts;
    LayOver(facts.target, "build", "target");
    LayOver(facts.isDebug, "build", "isDebug");
    LayOver(facts.isEditor, "build", "isEditor");
    return build->emplace(facts);
}

}  // namespace platform
