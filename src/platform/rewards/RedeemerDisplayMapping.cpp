/*
 * Builds the two kinds of display mapping, one with fixed texts and one with functions that make
 * the texts for each reward. The constructors only store what they get. Whether a mapping is
 * usable is asked later through IsValid().
 */
#include "platform/rewards/RedeemerDisplayMapping.h"

#include "core/json/Dot.h"

namespace QZ::Lumox {

RedeemerStaticDisplayMapping::RedeemerStaticDisplayMapping(std::string type, std::string data, std::string texture,
                                                           std::string label, const Colour& quantityColour,
                                                           const Colour& backgroundColour)
    : IRedeemerDisplayMapping(std::move(type), std::move(data)),
      Texture(std::move(texture)),
      Label(std::move(label)),
      QuantityColour(quantityColour),
      BackgroundColour(backgroundColour) {}

// A missing text becomes empty, which makes IsValid() false, so the RedeemerManager won't register
// the mapping. Missing colours become white and don't matter for validity.
RedeemerStaticDisplayMapping::RedeemerStaticDisplayMapping(const Value& data)
    : RedeemerStaticDisplayMapping(Dot::String("type", data, ""), Dot::String("data", data, ""),
                                   Dot::String("texture", data, ""), Dot::String("label", data, ""),
                                   Dot::Colour("color_quantity", data, Colour::white),
                                   Dot::Colour("color_background", data, Colour::white)) {}

// The functions are kept and not called here. They run when a texture or label is asked for.
RedeemerDynamicDisplayMapping::RedeemerDynamicDisplayMapping(std::string type, std::string data,
                                                             const TextOfItem& texture, const TextOfItem& label,
                                                             const Colour& quantityColour,
                                                             const Colour& backgroundColour)
    : IRedeemerDisplayMapping(std::move(type), std::move(data)),
      Texture(texture),
      Label(label),
      QuantityColour(quantityColour),
      BackgroundColour(backgroundColour) {}

}  // namespace QZ::Lumox
