#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class TextWidget;
}

namespace game {

/// One tab of a bar. All but its button are optional.
struct TabLibEntry {
    DESCRIBE_RECORD(TabLibEntry)
    /// The button, by which the tab is known.
    Ref<SceneObject> TabObj;
    /// Shown while the tab is selected: its look, its page, and a 3D object.
    Ref<SceneObject> PressedTabObj;
    Ref<SceneObject> GameViewObj;
    Ref<SceneObject> GameObj3D;
    Ref<TextWidget> TabTitle;
};

/// Switches a screen between its pages. It starts on the first tab, unless another was selected before.
class UITabController : public Component {
    DESCRIBE(UITabController, Component)
public:
    std::vector<TabLibEntry> TabLibPrefabs;
    Colour NormalTextColor{0.62f, 0.62f, 0.62f, 1};
    Colour SelectedTextColor = Colour::white;
    /// Hides each change of the page behind the ScreenTransitionMask.
    bool ShowBlackTransition = false;
    /// Run at every press, before the page changes.
    Handlers PressEventList;

    /// The name and the index of the button that was last pressed; "" and -1 before the first.
    std::string CurTabName() const;
    int CurTabIndex() const;
    /// As if the player had pressed it. An index without a tab is ignored.
    void SelectTab(int index);
    /// Selects the first tab whose page's name is at the start of the path. Returns the page, or null if there is none.
    SceneObject* SelectPage(std::string_view path);
    /// Templates bind it to each tab's button. Buttons without any handler, and the kit's tabs, are bound at the start.
    virtual void OnTabPressed(SceneObject* tabObj);
    /// Shows the first tab, without transition or checks.
    void InitTab();
    virtual void InitGameViewObjs() { HideAllGameViewAndPressedTabObj(); }
    void HideAllGameViewAndPressedTabObj();
    /// Shows the tab that was last pressed.
    void ShowTabObj();

    void OnStarted() override;

protected:
    const TabLibEntry* FindEntry(const SceneObject* tabObj) const;
    bool IsShown(const SceneObject* tabObj) const { return shownTab.Get() == tabObj; }

private:
    void BindButton(TabLibEntry& entry);
    void SetSelected(const TabLibEntry& entry, bool isSelected) const;

    Ref<SceneObject> m_tabObj;
    Ref<SceneObject> shownTab;
};

}  // namespace game
