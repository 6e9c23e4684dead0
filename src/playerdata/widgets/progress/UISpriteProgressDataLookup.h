#pragma once

#include "playerdata/widgets/progress/UIPercentageDataLookup.h"

namespace engine {
class BasicSprite;
}

namespace game {

/// Lets code set a sprite's fill amount. A change of the data alone doesn't. No screen has it yet.
class UISpriteProgressDataLookup : public UIPercentageDataLookup {
    DESCRIBE(UISpriteProgressDataLookup, UIPercentageDataLookup)
public:
    /// If the template names none, the sprite on the same object.
    Ref<BasicSprite> _cacheSprite;

    float GetSpriteFillAmount();
    void SetSpriteFillAmount(float value);

    void OnLookupUpdate(const std::string&, const Value&) override {}
};

}  // namespace game
