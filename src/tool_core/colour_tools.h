#pragma once
#include <string>

#include "engine/maths/colour.h"

/// Colours from texts, and changes of hue and saturation (those give full opacity).
namespace ColorTools {

using engine::Colour;

Colour GetColor(std::string htmlText);  ///< With or without "#"; transparent black, with an error line, if it is none.
Colour GetColor(const std::string& htmlText, float alpha);
Colour SetSaturationInt(Colour, int value);  ///< 0 to 100.
float GetSaturation(Colour);                 ///< 0 to 255.
Colour AddSaturation(Colour, float add);
Colour AddSaturationInt(Colour, int add);
Colour AddHue(Colour, float add);  ///< Stops at both ends.
Colour RandomHue(Colour, float min = 0, float max = 1);
inline Colour WithAlpha(Colour colour, float alpha) { return colour.WithAlpha(alpha); }

}  // namespace ColorTools
