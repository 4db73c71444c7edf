#pragma once
#include "engine/graphics/models/Mesh.h"

namespace window {

/// The same triangles in the same order, but neighbouring faces share their corners, which leaves a third of them: a
/// driver that draws in software spends much of its time on corners. Only the last corner of a triangle has its normal
/// and colour.
engine::Mesh WithSharedCorners(const engine::Mesh& model);

}  // namespace window
