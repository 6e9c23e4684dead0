#pragma once

#include "engine/scene/SceneObject.h"
#include "features/equipment/gems/GemItem.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// A stack of gems on the combining screen.
class CombineViewGemItem : public GemItem {
    DESCRIBE(CombineViewGemItem, GemItem)
public:
    void OnToolTipSelection() override;

protected:
    std::string FindObjection() const override;
    void TellObjection(const std::string& textId, Gesture gesture) const override;
    UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) override;
};

/// Holds one gem that is to be fed into the target.
class CombineViewGemsToCombineSlot : public CombineViewGemItem {
    DESCRIBE(CombineViewGemsToCombineSlot, CombineViewGemItem)
public:
    int SlotIndex = 0;
    /// Shown while the slot is filled.
    Ref<SceneObject> filledEffect;

    UIBindableItemDataLookup* ClearSelection(bool predictDestinationOnly, bool clearCachedData) override;
    void OnToolTipSelection() override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

protected:
    UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) override;
};

}  // namespace game
