#include <boost/algorithm/string/case_conv.hpp>

#include "engine/data/assets.h"
#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/ui/image.h"
#include "progress/flow_data.h"

namespace GameFlow {

/// An image that every season has in its own folder of pictures: "branch" is spring/branch in spring, fall/branch in
/// autumn.
class SeasonPicture : public Component {
public:
    std::string picture;
    void OnCreate() override {
        auto name = boost::to_lower_copy(FlowData::CurSeasonName()) + "/" + picture;
        auto& sprite = object().Get<engine::Image>()->sprite = engine::Load<engine::Sprite>(name);
        if (!sprite) engine::LogError("there is no picture " + name, *this);
    }
    DESCRIBE(SeasonPicture, (Component), (picture))
};
REGISTER(GameFlow::SeasonPicture)

}  // namespace GameFlow
