#pragma once

#include "playerdata/widgets/progress/UIPercentageDataLookup.h"

namespace engine {
class BasicSprite;
}

namespace game {

/// Lets code fill the sprite beside it; the data alone changes nothing.
class UISpriteProgressDataLookup : public UIPercentageDataLookup {
    DESCRIBE(UISpriteProgressDataLookup, UIPercentageDataLookup)
public:
    /// The sprite beside it unless a template names another.
    Ref<BasicSprite> _cacheSprite;

    float GetSpriteFillAmount();
    void SetSpriteFillAmount(float value);

    void OnLookupUpdate(const std::string&, const Value&) override {}
};

}  // namespace game
