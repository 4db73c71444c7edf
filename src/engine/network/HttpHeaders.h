#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// The headers of a request or an answer, in order. Names are found in any letter case.
class HttpHeaders {
public:
    using Header = std::pair<std::string, std::string>;

    /// Keeps those of the same name.
    void Add(std::string name, std::string value) { _headers.emplace_back(std::move(name), std::move(value)); }
    /// Replaces those of the same name.
    void Set(std::string name, std::string value);
    /// The first value of this name.
    std::optional<std::string> Find(std::string_view name) const;
    bool Contains(std::string_view name) const { return Find(name).has_value(); }

    auto begin() const { return _headers.begin(); }
    auto end() const { return _headers.end(); }

private:
    std::vector<Header> _headers;
};

}  // namespace engine
