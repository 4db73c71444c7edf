#include "Client.h"
#include "SecondStart.h"
#include "engine/storage/FolderLock.h"

int main(int count, char** arguments) {
    Options options;
    try {
        options = Options::Read(std::span(arguments, std::size_t(count)).subspan(1));
    } catch (const std::invalid_argument& failure) {
        fmt::print(stderr, "play: {}; --help lists the options\n", failure.what());
        return 2;
    }
    if (options.wantsHelp) {
        fmt::print("{}", Options::Help());
        return 0;
    }
    const engine::FolderLock lock(options.dataFolder);
    if (!lock.IsHeld()) {
        RefuseSecondStart(options);
        return 1;
    }
    try {
        Client(options).Run();
    } catch (const std::exception& failure) {
        fmt::print(stderr, "play: {}\n", failure.what());
        return 1;
    }
}
