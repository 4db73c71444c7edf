#pragma once
#include "game/composition/steps/Player.h"

namespace steps {

/// The steps of a command line or of a test, in the order written: `--until menu --click btnSettings --read`.
class Script {
public:
    using Words = std::span<const std::string>;

    /// Parses a text that consists of steps. Double quotes keep words together: `--type "Old Joe"`.
    static Script Parse(std::string_view text);
    /// A line for each step, and one that names the stages.
    static std::string Help();

    /// Takes one step, or `--timeout`, off the front of the words. False if they begin with something else.
    /// Throws std::invalid_argument if its arguments are missing or wrong.
    bool TakeFrom(Words& words);

    bool IsEmpty() const { return _steps.empty(); }
    bool Has(std::string_view name) const { return std::ranges::count(_steps, name, &Step::name) > 0; }
    std::optional<double> Timeout() const { return _timeout; }

    /// Throws at the first step that fails.
    void Run(Player& player) const;

private:
    struct Step {
        std::string_view name;
        std::function<void(Player&)> take;
    };
    std::vector<Step> _steps;
    std::optional<double> _timeout;
};

}  // namespace steps
