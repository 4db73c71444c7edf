#pragma once
#include <algorithm>
#include <cmath>
#include <ranges>

/// Minimum and maximum of a sequence that may be empty; the result is then a default value, such as 0. Among equal
/// items the first is returned. Map entries compare by key, and NaN is less than every number.
class SafeSequence {
public:
    template <std::ranges::forward_range Items> static auto Max(Items&& items) {
        return std::ranges::empty(items) ? ItemOf<Items>{} : ItemOf<Items>(*std::ranges::max_element(items, Less{}));
    }
    template <std::ranges::forward_range Items> static auto Min(Items&& items) {
        return std::ranges::empty(items) ? ItemOf<Items>{} : ItemOf<Items>(*std::ranges::min_element(items, Less{}));
    }
    template <std::ranges::forward_range Items, class Predicate> static int Count(Items&& source, Predicate predicate) {
        return int(std::ranges::count_if(source, predicate));
    }

private:
    template <class Items> using ItemOf = std::ranges::range_value_t<Items>;

    struct Less {
        template <class T> bool operator()(const T& first, const T& second) const {
            if constexpr (std::floating_point<T>) return std::isnan(first) ? !std::isnan(second) : first < second;
            else if constexpr (requires { first.first; }) return (*this)(first.first, second.first);
            else return first < second;
        }
    };
};
