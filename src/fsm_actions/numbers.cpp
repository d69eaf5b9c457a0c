// Scene state machines reckon with places, colours and times.
#include <climits>

#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "fsm_actions/component_actions.h"
#include "tool_core/extensions.h"

using engine::AtOnce, engine::Colour, engine::EventField, engine::Field, engine::Vec3, QvTool::Actions::Repeated;

class ConvertFloatToVector3 : public AtOnce {
public:
    Field<float> floatVariable;
    Field<Vec3> fsmVector3;

private:
    void Do() override { fsmVector3.Set({floatVariable, floatVariable, floatVariable}); }
    DESCRIBE(ConvertFloatToVector3, (AtOnce), (floatVariable, fsmVector3))
};

/// Chance decides about one axis; the others are 0.
class RandomVector3 : public AtOnce {
public:
    enum class Vector3Value { X, Y, Z };
    BOOST_DESCRIBE_NESTED_ENUM(Vector3Value, X, Y, Z)
    Vector3Value valueType = Vector3Value::X;
    Field<float> min = 0, max = 1;
    Field<Vec3> storeResult;

private:
    void Do() override {
        float Vec3::*const axes[] = {&Vec3::x, &Vec3::y, &Vec3::z};
        Vec3 drawn;
        drawn.*axes[int(valueType)] = engine::random.Range(min.Get(), max.Get());
        storeResult.Set(drawn);
    }
    DESCRIBE(RandomVector3, (AtOnce), (valueType, min, max, storeResult))
};

class Vector3Magnitude : public Repeated {
public:
    Field<Vec3> vector3Variable;
    Field<float> magnitude;

private:
    void Do() override { magnitude.Set(Length(vector3Variable.Get())); }
    DESCRIBE(Vector3Magnitude, (Repeated), (vector3Variable, magnitude))
};

template<float Vec3::*axis>
class CompareVector3 : public engine::Question {
public:
    Field<Vec3> vector1, vector2;
    Field<float> tolerance = 0;
    EventField equal, lessThan, greaterThan;

private:
    EventField Answer() override {
        float a = vector1.Get().*axis, b = vector2.Get().*axis;
        return std::abs(a - b) <= tolerance ? equal : a < b ? lessThan : greaterThan;
    }
    DESCRIBE(CompareVector3, (Question), (vector1, vector2, tolerance, equal, lessThan, greaterThan))
};
using CompareVector3X = CompareVector3<&Vec3::x>;
using CompareVector3Y = CompareVector3<&Vec3::y>;
using CompareVector3Z = CompareVector3<&Vec3::z>;

class GetMidColorFrom2Colors : public Repeated {
public:
    Field<Colour> color1, color2, midColor;

private:
    void Do() override { midColor.Set(engine::LerpUnclamped(color1.Get(), color2.Get(), 0.5f)); }
    DESCRIBE(GetMidColorFrom2Colors, (Repeated), (color1, color2, midColor))
};

/// Roughly how many seconds lie between two texts like "12/23/2026 18:30:00". It compares field by field: from the last
/// second of a year to the first of the next it counts a year. It stays until its state is left.
class TimeSubtract : public engine::StateAction {
public:
    Field<std::string> time1, time2;
    Field<int> storeResult;
    bool everyFrame = false;  ///< Without effect.
    void Enter() override {
        auto later = Read(time1.Get()), earlier = Read(time2.Get());
        std::int64_t seconds = 0;  // since a text that is still empty, thousands of years have passed
        for (std::size_t i = 0; i < later.size() && later[i] >= earlier[i]; i++)
            seconds += (std::int64_t(later[i]) - earlier[i]) * lengths[i];
        storeResult.Set(int(std::min<std::int64_t>(seconds, INT_MAX)));
    }

private:
    static constexpr std::array lengths{365 * 86400, 30 * 86400, 86400, 3600, 60, 1};
    /// Year, month, day, hour, minute and second. What is missing is 0.
    static std::array<int, 6> Read(std::string text) {
        constexpr std::size_t places[] = {1, 2, 0, 3, 4, 5};
        std::array<int, 6> fields{};
        for (auto place : places) {
            if (text.empty()) break;
            auto end = text.find_first_of("/ :");
            fields[place] = QvTool::QvExtension::ToInt(text.substr(0, end));
            text.erase(0, end == text.npos ? end : end + 1);
        }
        return fields;
    }
    DESCRIBE(TimeSubtract, (StateAction), (time1, time2, storeResult, everyFrame))
};

REGISTER(ConvertFloatToVector3)
REGISTER(RandomVector3)
REGISTER(Vector3Magnitude)
REGISTER(CompareVector3X)
REGISTER(CompareVector3Y)
REGISTER(CompareVector3Z)
REGISTER(GetMidColorFrom2Colors)
REGISTER(TimeSubtract)
