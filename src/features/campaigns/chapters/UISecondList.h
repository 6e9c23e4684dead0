#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Tween;
class Widget;
}  // namespace engine

namespace game {

/// An entry of a UISecondList.
class UISecondListItem : public Component {
    DESCRIBE(UISecondListItem, Component)
public:
    void SetData(const Value& data);
    virtual void UpdateDataToUI() {}

protected:
    Value m_Data;
};

/// The list that opens next to the selected column of a UIFirstList. A scale tween on the same object opens and closes
/// it.
class UISecondList : public Component {
    DESCRIBE(UISecondList, Component)
public:
    /// The width of one entry.
    int width = 0;
    Ref<Widget> m_Comtainer;
    Ref<UISecondListItem> m_SlotsTemplate;
    int InitSlotsNum = 0;

    const std::vector<Ref<UISecondListItem>>& Slots() const { return m_Slots; }
    /// Returns the total width of the entries.
    int DrawList(const List& data);

    void ScrollForwad();
    void ScrollForwardFast();
    /// Opens the list at half the speed, and returns the duration in seconds.
    float ScrollForwardLow();
    void ScrollBack();

    void OnLateFrame() override;

private:
    void AddSlot();
    Tween& GetTween() const;

    std::vector<Ref<UISecondListItem>> m_Slots;
};

}  // namespace game
