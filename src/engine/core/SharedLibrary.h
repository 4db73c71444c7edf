#pragma once
#include <stdexcept>
#include <string>

namespace engine {

/// Keeps a function that was looked up in a library opened at run time. Throws if it was not found.
template <class Function> void TakeFunction(Function& function, void* address, const char* name) {
    if (!address) throw std::runtime_error(std::string("the system's libraries lack ") + name);
    function = reinterpret_cast<Function>(address);
}

}  // namespace engine
