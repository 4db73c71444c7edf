#pragma once
#include <BulletCollision/BroadphaseCollision/btDbvt.h>

#include "engine/physics/Collider.h"
#include "engine/physics/simulation/BulletMath.h"

namespace engine {

/// The pieces of all working colliders in a tree of bounding boxes. Call Update before searching it.
class ColliderTree {
public:
    using Piece = Collider::Piece;
    struct Hit : Convex::Hit {
        const Piece* piece;
    };

    void NoteChange(Collider& collider);
    void Remove(Collider& collider);
    /// Takes in the colliders that have come, moved or changed.
    void Update();

    /// Visits each piece whose box touches the extent, and maybe some that lie near it.
    void ForEachNear(const Extent& extent, const auto& visit) const {
        if (_tree.m_root) Visit(*_tree.m_root, btDbvtVolume::FromMM(ToBullet(extent.min), ToBullet(extent.max)), visit);
    }
    /// The first hit among the pieces that `accepts` lets through.
    std::optional<Hit> Cast(const Sweep& sweep, const auto& accepts) const {
        Search search(sweep);
        if (_tree.m_root) Descend(*_tree.m_root, search, accepts);
        return search.nearest;
    }

private:
    /// A sweep under way, which gets shorter with each hit.
    struct Search {
        explicit Search(const Sweep& path);
        /// How far the sweep goes before it enters the node's box; infinite if it misses.
        float WayTo(const btDbvtNode& node) const {
            const glm::vec3 low = (FromBullet(node.volume.Mins()) - sweep.radius - sweep.origin) * inverse;
            const glm::vec3 high = (FromBullet(node.volume.Maxs()) + sweep.radius - sweep.origin) * inverse;
            const glm::vec3 entries = glm::min(low, high), exits = glm::max(low, high);
            const float entry = std::max({0.f, entries.x, entries.y, entries.z});
            return entry <= std::min({exits.x, exits.y, exits.z}) ? entry : INFINITY;
        }

        Sweep sweep;
        glm::vec3 inverse;
        std::optional<Hit> nearest;
    };

    static const Piece& PieceOf(const btDbvtNode& leaf) { return *static_cast<const Piece*>(leaf.data); }
    static void Visit(const btDbvtNode& node, const btDbvtVolume& box, const auto& visit) {
        if (!Intersect(node.volume, box)) return;
        if (node.isleaf()) return visit(PieceOf(node));
        Visit(*node.childs[0], box, visit);
        Visit(*node.childs[1], box, visit);
    }
    void Descend(const btDbvtNode& node, Search& search, const auto& accepts) const {
        if (node.isleaf()) {
            if (accepts(PieceOf(node))) Try(PieceOf(node), search);
            return;
        }
        const float ways[] = {search.WayTo(*node.childs[0]), search.WayTo(*node.childs[1])};
        const int nearer = ways[1] < ways[0] ? 1 : 0;
        for (int child : {nearer, 1 - nearer})
            if (ways[child] <= search.sweep.length) Descend(*node.childs[child], search, accepts);
    }
    void Try(const Piece& piece, Search& search) const;
    bool StartsOn(const Collider& surface, const Sweep& sweep) const;
    void Reshape(Collider& collider);
    void Place(Piece& piece);
    void Drop(Piece& piece);

    btDbvt _tree;
    std::vector<Collider*> _changed;
};

}  // namespace engine
