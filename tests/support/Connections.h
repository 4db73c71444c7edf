#pragma once
#include <string>
#include <vector>

/// The addresses beyond this machine that this program has connected to, and the names that it has looked up.
std::vector<std::string> ConnectionsBeyondLoopback();
