#include "Aim.h"

namespace {
struct Limit {
    double milliseconds = 0, times = 0;
    std::string other;
};
std::map<std::string, Limit>& Limits() {
    static std::map<std::string, Limit> limits;
    return limits;
}

std::string TimeText(double milliseconds) {
    if (milliseconds < 1e-3) return fmt::format("{:.1f} ns", milliseconds * 1e6);
    return milliseconds < 1 ? fmt::format("{:.1f} us", milliseconds * 1e3) : fmt::format("{:.2f} ms", milliseconds);
}

/// What kept a run from its end, or nullptr. The library's versions name it differently.
const std::string* ErrorOf(const auto& run) {
    if constexpr (requires { run.error_occurred; }) return run.error_occurred ? &run.error_message : nullptr;
    else return run.skipped ? &run.skip_message : nullptr;
}

/// Reports as usual, and then each figure beside its aim.
class Reporter : public benchmark::ConsoleReporter {
public:
    Reporter() : ConsoleReporter(OO_None) {}

    void ReportRuns(const std::vector<Run>& runs) override {
        ConsoleReporter::ReportRuns(runs);
        for (const Run& run : runs) {
            std::string name = run.run_name.function_name + (run.run_name.args.empty() ? "" : "/" + run.run_name.args);
            const std::string* error = ErrorOf(run);
            const double time = run.real_accumulated_time * 1e3 / double(run.iterations);
            _figures[name] = {time, error ? *error : run.report_label, error != nullptr};
            _hasFailed |= error != nullptr;
        }
    }

    void Finalize() override {
        fmt::print("\n{:<52}{:>12}{:>12}\n", "What", "Measured", "Aim");
        for (auto& [name, figure] : _figures) {
            auto limit = LimitOf(name);
            auto verdict = figure.hasFailed ? "FAILED" : !limit ? "" : figure.milliseconds <= *limit ? "met" : "MISSED";
            fmt::print("{:<52}{:>12}{:>12}  {:<7}{}\n", name, TimeText(figure.milliseconds),
                       limit ? TimeText(*limit) : "", verdict, figure.label);
        }
    }

    /// A benchmark has found a fault. A missed aim is none, since machines differ.
    bool HasFailed() const { return _hasFailed; }

private:
    struct Figure {
        double milliseconds;
        std::string label;
        bool hasFailed;
    };
    std::optional<double> LimitOf(const std::string& name) const {
        if (!Limits().contains(name)) return {};
        auto& [milliseconds, times, other] = Limits().at(name);
        if (other.empty()) return milliseconds;
        const Figure* figure = _figures.Find(other);
        return figure ? std::optional(figure->milliseconds * times + milliseconds) : std::nullopt;
    }
    engine::OrderedMap<std::string, Figure> _figures;
    bool _hasFailed = false;
};
}  // namespace

void Aim::Under(std::string benchmark, double milliseconds) { Limits()[benchmark] = {milliseconds}; }

void Aim::Within(std::string benchmark, double times, std::string other, double plusMilliseconds) {
    Limits()[benchmark] = {plusMilliseconds, times, other};
}

std::string Figure(std::string_view name, double value, double least, double most) {
    const std::string aim = most == INFINITY ? fmt::format("from {:.3g}", least)
                            : least == most  ? fmt::format("{:.3g}", most)
                                             : fmt::format("{:.3g} to {:.3g}", least, most);
    return fmt::format("\n      {:<46}{:>12.1f}{:>12}  {}", name, value, aim,
                       value >= least && value <= most ? "met" : "MISSED");
}

int main(int count, char** arguments) {
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
    engine::LogTarget onlyErrors([](std::string_view line, engine::Severity severity) {
        if (severity == engine::Severity::Error) fmt::print(stderr, "{}\n", line);
    });
    Reporter reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
    return reporter.HasFailed() ? 1 : 0;
}
