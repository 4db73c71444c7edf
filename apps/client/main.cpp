#include "Client.h"
#include "RefusedStart.h"
#include "backend/DataFolder.h"
#include "engine/storage/FolderLock.h"
#include "engine/storage/FolderOwner.h"

namespace {
void Complain(std::string_view reason) { engine::LogStream::ToErrors().Write(fmt::format("play: {}", reason)); }
}  // namespace

int main(int count, char** arguments) {
    Options options;
    try {
        options = Options::Read(std::span(arguments, std::size_t(count)).subspan(1));
    } catch (const std::invalid_argument& failure) {
        Complain(fmt::format("{}; --help lists the options", failure.what()));
        return 2;
    }
    if (options.wantsHelp) {
        fmt::print("{}", Options::Help());
        return 0;
    }
    if (const auto foreign = engine::FindForeignFiles(options.dataFolder, backend::FILES_OF_THE_GAME);
        !foreign.empty()) {
        RefuseForeignFiles(options, foreign);
        return 1;
    }
    const engine::FolderLock lock(options.dataFolder);
    if (!lock.IsHeld()) {
        RefuseSecondStart(options);
        return 1;
    }
    try {
        Client(options).Run();
    } catch (const std::exception& failure) {
        Complain(failure.what());
        return 1;
    }
}
