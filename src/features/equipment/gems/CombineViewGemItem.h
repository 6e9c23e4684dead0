#pragma once

#include "engine/scene/SceneObject.h"
#include "features/equipment/gems/GemItem.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// A stack of gems on the screen for combining gems.
class CombineViewGemItem : public GemItem {
    DESCRIBE(CombineViewGemItem, GemItem)
public:
    void OnToolTipSelection() override;

protected:
    std::string FindObjection() const override;
    void TellObjection(const std::string& textId, Gesture gesture) const override;
    UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) override;
};

/// A slot for one of the gems that are used up to improve the target gem.
class CombineViewGemsToCombineSlot : public CombineViewGemItem {
    DESCRIBE(CombineViewGemsToCombineSlot, CombineViewGemItem)
public:
    int SlotIndex = 0;
    /// Shown if the slot has a gem.
    Ref<SceneObject> filledEffect;

    UIBindableItemDataLookup* ClearSelection(bool predictDestinationOnly, bool clearCachedData) override;
    void OnToolTipSelection() override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

protected:
    UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) override;
};

}  // namespace game
