#pragma once
#include "engine/physics/collider.h"
#include "engine/render/sprite.h"
#include "engine/ui/image.h"

namespace QvTool {

/// Gives an object the touchable shape of its picture: a tap through a gap in the bamboo reaches what is behind it.
/// Regenerate traces the outline of all that is opaque. That takes its time, so it is for once only.
class AdjustPolygonCollider2D : public Component {
public:
    using Vec2 = engine::Vec2;
    using Path = std::vector<Vec2>;
    using Paths = std::vector<Path>;
    using Needs = std::tuple<engine::PolygonCollider>;

    /// One side of a pixel.
    struct ColliderSegment {
        Vec2 Point1, Point2;
    };

    float AlphaThreshhold = 0.5f;        ///< From this opacity on a pixel counts.
    float MergeStraightDistance = 1.5f;  ///< How far, in pixels, the shape may differ from the outline.
    int PixelEdgeAlign = 1;              ///< So near to the outermost pixels it lies on them; 0: never.

    void Regenerate();
    static Ref<engine::PolygonCollider> AddPolygon(Object&, float alpha, float mergeDis, int edgeAlign);
    static Ref<engine::PolygonCollider> AddPolygon(Object& go, float mergeDis) {
        return AddPolygon(go, 1, mergeDis, 0);
    }

private:
    std::vector<ColliderSegment> GetSegments(const engine::Sprite&);
    static Paths FindPaths(std::vector<ColliderSegment>);
    static Paths Optimize(const Paths&, float distance);
    void AlignPixelEdge(Paths&) const;
    void ConvertToLocal(Paths&) const;
    void CalculatePivot(Paths&) const;

    Ref<engine::Image> img;
    std::shared_ptr<engine::Sprite> sprite;
    int leftPixel = 0, rightPixel = 0, topPixel = 0, buttomPixel = 0;  // the outermost that count
    DESCRIBE(AdjustPolygonCollider2D, (Component), (AlphaThreshhold, MergeStraightDistance, PixelEdgeAlign, Regenerate))
};

/// Fits a box to the rectangle of a UI object.
class UIAdjustBoxCollider2D : public Component {
public:
    using Needs = std::tuple<engine::BoxCollider>;
    bool fixOnStart = false;
    void FixCollider();
    Ref<engine::BoxCollider> boxCollider() const { return object().Get<engine::BoxCollider>(); }
    void OnFirstFrame() override {
        if (fixOnStart) FixCollider();
    }
    DESCRIBE(UIAdjustBoxCollider2D, (Component), (fixOnStart, FixCollider))
};

}  // namespace QvTool
