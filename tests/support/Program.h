#pragma once
#include <cstdio>
#include <memory>
#include <string>
#include <vector>

/// One of the project's programs, running beside the test. It is killed when this goes.
class Program {
public:
    /// By its name in the build's folder: "client", "backend".
    Program(const std::string& name, std::vector<std::string> arguments);
    Program(const Program&) = delete;
    ~Program();

    int Id() const { return _id; }
    /// Reads its output and errors up to a line that begins so, and gives the rest of that line. Throws if none comes.
    std::string ReadAfter(std::string_view start);
    /// Sends the signal, if any, and waits for the end. The exit status; -1 if a signal ended it.
    int End(int signal = 0);

private:
    int _id = 0;
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> _output{nullptr, std::fclose};
};

/// A client refuses a server that lives in an earlier year. So a fixture whose own server meets real clients derives
/// from this after its Stage: it is the third Monday of June then, as in all tests, but in the machine's year.
struct InTheMachinesYear {
    InTheMachinesYear();
};
