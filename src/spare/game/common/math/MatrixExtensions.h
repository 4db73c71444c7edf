/*
 * Splits a glm transformation into its columns and builds offset points from them.
 */
#pragma once
#include "engine/core/Math.h"

/// The columns of a transformation by their meaning.
namespace MatrixExtensions {

inline glm::vec3 Position(const glm::mat4& matrix) { return matrix[3]; }
inline glm::vec3 Forward(const glm::mat4& matrix) { return matrix[2]; }
inline glm::vec3 Up(const glm::mat4& matrix) { return matrix[1]; }
inline glm::vec3 Rigth(const glm::mat4& matrix) { return matrix[0]; }
// The axes are not normalized, so scale counts: a forward column of length 2 turns `forward` = 3
// into 6 units.
inline glm::vec3 MovedPosition(const glm::mat4& matrix, float forward, float up, float right) {
    return Position(matrix) + Forward(matrix) * forward + Up(matrix) * up + Rigth(matrix) * right;
}

}  // namespace MatrixExtensions
