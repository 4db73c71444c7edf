#include "engine/physics/simulation/ColliderTree.h"

#include "engine/physics/simulation/Finite.h"

namespace engine {

namespace {
constexpr float PADDING = .002f;       // covers rounding in the tests of boxes
constexpr float ROOM_TO_MOVE = .25f;   // a piece that moves less keeps its place in the tree
constexpr int LEAVES_TO_REBUILD = 32;  // so many new ones at once are a scene that loads
constexpr float FARTHEST = 1e6f;
}  // namespace

ColliderTree::Search::Search(const Sweep& path) : sweep(path) {
    sweep.length = std::min(sweep.length, FARTHEST);
    for (int axis = 0; axis < 3; ++axis)
        inverse[axis] = std::abs(sweep.direction[axis]) < 1e-20f ? 1e20f : 1 / sweep.direction[axis];
}

void ColliderTree::NoteChange(Collider& collider) {
    if (!std::exchange(collider._hasChanged, true)) _changed.push_back(&collider);
}

void ColliderTree::Remove(Collider& collider) {
    if (std::exchange(collider._hasChanged, false)) std::erase(_changed, &collider);
    for (Piece& piece : collider._pieces) Drop(piece);
}

void ColliderTree::Update() {
    const int leavesBefore = _tree.m_leaves;
    for (Collider* collider : _changed) {
        collider->_hasChanged = false;
        collider->_layer = collider->Owner().Layer();
        collider->FindBody();
        Reshape(*collider);
    }
    _changed.clear();
    if (_tree.m_leaves - leavesBefore >= LEAVES_TO_REBUILD) _tree.optimizeTopDown(LEAVES_TO_REBUILD);
}

void ColliderTree::Reshape(Collider& collider) {
    const glm::mat4 toWorld = collider.ShapeToWorld();
    if (!CheckFinite(IsFinite(glm::vec3(toWorld[0] + toWorld[1] + toWorld[2] + toWorld[3])), "a place")) return;
    std::vector<Piece>& pieces = collider._pieces;
    if (pieces.size() != collider.PieceCount()) {
        for (Piece& piece : pieces) Drop(piece);
        pieces.resize(collider.PieceCount());
    }
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        pieces[i].collider = &collider;
        collider.Shape(pieces[i], i, toWorld);
        Place(pieces[i]);
    }
}

/// A piece without a size stays out of the tree.
void ColliderTree::Place(Piece& piece) {
    const Extent bounds = piece.Hull().Bounds();
    if (!CheckFinite(IsFinite(bounds.Size()), "a size") || AreEqual(bounds.min, bounds.max)) return Drop(piece);
    btDbvtVolume box = btDbvtVolume::FromMM(ToBullet(bounds.min - PADDING), ToBullet(bounds.max + PADDING));
    if (piece.leaf) _tree.update(piece.leaf, box, ROOM_TO_MOVE);
    else piece.leaf = _tree.insert(box, &piece);
}

void ColliderTree::Drop(Piece& piece) {
    if (piece.leaf) _tree.remove(std::exchange(piece.leaf, nullptr));
}

void ColliderTree::Try(const Piece& piece, Search& search) const {
    const std::optional<Convex::Hit> hit = piece.Cast(search.sweep);
    if (!hit || (piece.collider->IsSurface() && StartsOn(*piece.collider, search.sweep))) return;
    search.nearest = Hit{*hit, &piece};
    search.sweep.length = hit->distance;
}

bool ColliderTree::StartsOn(const Collider& surface, const Sweep& sweep) const {
    if (sweep.radius <= 0) return false;
    const RoundedHull sphere{{&sweep.origin, 1}, sweep.radius};
    bool touches = false;
    ForEachNear(sphere.Bounds(), [&](const Piece& piece) {
        touches = touches || (piece.collider == &surface && Overlap(sphere, piece.Hull()));
    });
    return touches;
}

}  // namespace engine
