#pragma once
#include <cstdint>
#include <span>
#include <vector>

/// Reads and writes the binary data that players exchange; an integer is four bytes, big-endian. Each call advances
/// `offset`. An access beyond the buffer throws std::out_of_range and changes nothing.
namespace PhotonExtensions {

void Serialize(std::span<const int> values, std::span<std::uint8_t> target, int& offset);
std::vector<int> Deserialize(int count, std::span<const std::uint8_t> source, int& offset);
/// Returns the next `length` raw bytes.
std::span<const std::uint8_t> Take(std::int64_t length, std::span<const std::uint8_t> source, int& offset);

}  // namespace PhotonExtensions
