#pragma once
#include "engine/audio/source.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "tool_core/enum_tools.h"
#include "tool_core/tools.h"

/// The older set of tools, for code that still asks for it; nothing of the game does. New code uses tool_core/tools.h.
/// Much of this is the same under another name; what differs says so.
namespace ZqTools {

using engine::Camera, engine::Vec3;

// ---- objects --------------------------------------------------------------------------------------------------------

using QvTools::AddChild, QvTools::AddGameObj, QvTools::DestroyChildren, QvTools::FindInParents, QvTools::SetLayer;
bool IsChild(Ref<Object> parent, Ref<Object> child);  ///< Or the same one.
template<class T>
std::vector<Ref<T>> FindActive() {
    return engine::world.FindAll<T>();
}

void Activate(Object& t);    ///< With all descendants.
void Deactivate(Object& t);  ///< Itself only.
void SetActive(Object& go, bool state);
void SetActiveSelf(Object& go, bool state);
void SetActiveChildren(Object& go, bool state);  ///< Each as by SetActive.
bool GetActive(Ref<Object> go);                  ///< With all ancestors.

// ---- poses and numbers ----------------------------------------------------------------------------------------------

using QvTools::RoundToDecimal;
void RoundLocalPosition(Object& go);  ///< To whole numbers; halves go to the even neighbour.
void RoundLocalEulerAngles(Object& go);
void RoundLocalScale(Object& go);  ///< What would become 0 stays as it is.
void RoundToDecByObj(Object& go);  ///< All three.
void ChangeZOfLocalPosition(Object& t, float zPos);
Object& ChangeScaleInWorld(Object& go, Vec3 size);
double Fibonacci(int n);  ///< By formula, not rounded.
inline double FibonacciSum(int n) { return Fibonacci(n + 2) - 1; }

// ---- texts and lists ------------------------------------------------------------------------------------------------

using QvTools::AddRange, QvTools::StringToEnum;
Vec3 StringToVector3(const std::string& rString);  ///< "(1, 2, 3)". Throws where it is something else.
std::string ConvertTimeToString(float second);     ///< "01:02:05", and "2.01:02:05" after two days.
std::string GetFuncName(Ref<Component> obj, const std::string& method);  ///< For log lines.

// ---- chance ---------------------------------------------------------------------------------------------------------

using QvTools::OddsByFloat;
int GenerateSeed();                        ///< From a source of its own.
int Odds(const std::vector<float>& odds);  ///< An index, by chances out of 100. The length of the list if none is hit.
/// The numbers below `max`, some pairs swapped. The clock seeds the game's chance anew for it.
std::vector<int> GetRandomNum(int max, int roll = -1);
void SubsectionInt(std::vector<int>& list, int sum, int count);  ///< Appends that many positive parts of the sum.

// ---- cameras and sounds ---------------------------------------------------------------------------------------------

/// What a camera sees, as NAME.png in the data folder. Gives the path.
std::string Capture(Camera& camera, engine::Rect rect, const std::string& fileName);
float GetDisForPointToTrans(Vec3 pos, const Object& trans);  ///< Along the way that the object looks.
/// The point that `to` shows where `from` shows that one.
Vec3 ConvertPosByCam(const Camera& from, const Camera& to, Vec3 fromPos, float z);
Vec3 ConvertPosByCamKeepDis(const Camera& from, const Camera& to, Vec3 fromPos, Vec3 prePos);
void SetAudioTo3D(engine::AudioSource& audio);  ///< A sound that comes from its place.

}  // namespace ZqTools
