#pragma once
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "engine/maths/curve.h"

namespace QvTool {

/// The ways in which a value can come to its goal. Their curves are in content/QvCurvesObject.asset.json.
BOOST_DEFINE_ENUM_CLASS(QvCurveType, Linear, QuadEaseOut, QuadEaseIn, QuadEaseInOut, QuadEaseOutIn, ExpoEaseOut,
                        ExpoEaseIn, ExpoEaseInOut, ExpoEaseOutIn, CubicEaseOut, CubicEaseIn, CubicEaseInOut,
                        CubicEaseOutIn, QuartEaseOut, QuartEaseIn, QuartEaseInOut, QuartEaseOutIn, QuintEaseOut,
                        QuintEaseIn, QuintEaseInOut, QuintEaseOutIn, CircEaseOut, CircEaseIn, CircEaseInOut,
                        CircEaseOutIn, SineEaseOut, SineEaseIn, SineEaseInOut, SineEaseOutIn, ElasticEaseOut,
                        ElasticEaseIn, ElasticEaseInOut, ElasticEaseOutIn, BounceEaseOut, BounceEaseIn, BounceEaseInOut,
                        BounceEaseOutIn, Popup)

/// The shared set of easing curves. Where it or a curve is missing, callers go straight.
class QvCurvesObj : public engine::DataAsset {
public:
    static constexpr const char* PATH = "QvCurvesObject";
    struct ObjInfo {
        std::string name;
        engine::Curve curve;
        DESCRIBE(ObjInfo, (), (name, curve))
    };
    std::vector<ObjInfo> infos;

    static QvCurvesObj* instance();
    /// The first of that name. It lives for the whole run.
    static const engine::Curve* GetAnimationCurve(std::string_view name);
    static const engine::Curve* GetAnimationCurve(QvCurveType);
    static ObjInfo GetCurveInfo(int index);  ///< An empty one past the end.
    DESCRIBE(QvCurvesObj, (DataAsset), (infos))
};

struct QvCurves {
    static const std::vector<QvCurveType>& Curves();
    static QvCurveType GetRandomCurve();
};

}  // namespace QvTool
