#pragma once
#include <cstdint>
#include <span>
#include <vector>

/// Integers in the bytes that players exchange: four bytes each, the most significant first. The offset moves past
/// them. What does not lie within the bytes throws std::out_of_range, and then nothing has changed.
namespace PhotonExtensions {

void Serialize(std::span<const int> values, std::span<std::uint8_t> target, int& offset);
std::vector<int> Deserialize(int count, std::span<const std::uint8_t> source, int& offset);
/// Returns the next `length` raw bytes.
std::span<const std::uint8_t> Take(std::int64_t length, std::span<const std::uint8_t> source, int& offset);

}  // namespace PhotonExtensions
