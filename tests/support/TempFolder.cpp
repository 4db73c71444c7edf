#include "support/TempFolder.h"

#include <cstdlib>

TempFolder::TempFolder() {
    std::string name = std::filesystem::temp_directory_path() / "marrowgate-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("cannot make " + name);
    path = name;
}

TempFolder::~TempFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}
