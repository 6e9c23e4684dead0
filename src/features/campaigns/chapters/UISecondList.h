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

/// An entry of the strip that unfolds beside the open item of a UIFirstList.
class UISecondListItem : public Component {
    DESCRIBE(UISecondListItem, Component)
public:
    void SetData(const Value& data);
    virtual void UpdateDataToUI() {}

protected:
    Value m_Data;
};

/// The second level of a UIFirstList. Its object carries the scale tween that unfolds it.
class UISecondList : public Component {
    DESCRIBE(UISecondList, Component)
public:
    /// Of one item.
    int width = 0;
    Ref<Widget> m_Comtainer;
    Ref<UISecondListItem> m_SlotsTemplate;
    int InitSlotsNum = 0;

    const std::vector<Ref<UISecondListItem>>& Slots() const { return m_Slots; }
    /// Returns the width that the entries take.
    int DrawList(const List& data);

    void ScrollForwad();
    void ScrollForwardFast();
    /// Unfolds at half the speed, and returns the seconds that it takes.
    float ScrollForwardLow();
    void ScrollBack();

    void OnLateFrame() override;

private:
    void AddSlot();
    Tween& GetTween() const;

    std::vector<Ref<UISecondListItem>> m_Slots;
};

}  // namespace game
