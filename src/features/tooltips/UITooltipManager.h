#pragma once

#include "ui/framework/menus/MenuManager.h"

#include <map>
#include <vector>

namespace engine {
class Widget;
}

namespace game {

class UIBindableItemDataLookup;

/// The corner of the tooltip that is placed at the touched position.
ENUM(ePressTipAnchorType, RightUp = 1, RightDown, LeftDown, LeftUp)

/// The panel for a tooltip system (a type of items) and a context.
struct TooltipLibraryEntry {
    DESCRIBE_RECORD(TooltipLibraryEntry)
    std::string systemName;
    std::string contextName;
    Ref<SceneObject> tooltipObject;
};

/// Implemented by panels that describe a skill, and can have a button to use it.
class ISkillTooltip {
public:
    virtual ~ISkillTooltip() = default;
    virtual void SetUseState(bool isSkillPanel, bool isCanUse, bool isHaveUse, const Delegate<void()>& useCallback) = 0;
};

/// Implemented by item slots whose tooltip shows something else than the item at their default path, such as the gem in
/// a socket.
class ITooltipSource {
public:
    virtual ~ITooltipSource() = default;
    /// Called before the tooltip opens. Returns the item's path.
    virtual std::string PrepareTooltip() = 0;
};

/// Shows one tooltip at a time. Stores the item under "tooltip" in the player's data, to which the panels' widgets are
/// bound, and opens the panel from UI/Tooltips.template.json. Ignores all calls while a tooltip is open.
class UITooltipManager : public MenuManager {
    DESCRIBE(UITooltipManager, MenuManager)
public:
    static constexpr char kTarget[] = "tooltip.target";
    /// Set if the target is an item's id, and not the path of something that the player owns.
    static constexpr char kUnhave[] = "tooltip.unhave";
    /// The worn pieces with which the target is compared.
    static constexpr char kCompare[] = "tooltip.compare";
    static constexpr char kCompare2[] = "tooltip.compare_2";

    std::vector<TooltipLibraryEntry> tooltipLibrary;
    Ref<SceneObject> tooltipDataPanelRoot;
    std::string ShowToolTipSound = "UI/General/ToolTip/Open";
    std::string HideToolTipSound = "UI/General/ToolTip/Close";

    /// Created when it is first needed. Logs a warning and returns null if there is no UI yet.
    static UITooltipManager* Instance();

    /// Shows the item whose table is at this path, or at the path that is stored there. The table's "system" determines
    /// the panel.
    void DisplayTooltip(const std::string& dataID);
    void DisplayTooltipFromUIBindableItem(UIBindableItemDataLookup& tooltipTarget);
    /// Shows an item by its id.
    void DisplayTooltipSrc(const std::string& dataID, const std::string& tooltipSystem,
                           const std::string& context = "default");
    /// Shows a skill. The panel's position is that in its template.
    void DisplayTooltipForPress(const std::string& dataID, const std::string& tooltipSystem, const std::string& context,
                                const Vec3& pos, ePressTipAnchorType anchor, bool isSkillPanel = false,
                                bool isCanUse = false, bool isHaveUse = false,
                                const Delegate<void()>& useCallback = {});
    /// Shows a currency. If the panel has a UITooltipPressPos, it is placed at this world position.
    void DisplayResSrcTooltip(const std::string& id, const std::string& tooltipSystem, const std::string& context,
                              const Vec3& pos, ePressTipAnchorType anchor);

    /// Doesn't close the panel's screen, because panels call this when they are removed from the UI stack.
    void HideTooltip();
    void HideTooltipForPress();

    void OnCreated() override;

private:
    bool IsRefused(const std::string& target) const { return target.empty() || m_currentTooltipObject; }
    void Begin(const std::string& target, const std::string& tooltipSystem, const std::string& context);
    /// Selects and, if necessary, creates the panel for the current system and context. Null if there is none.
    SceneObject* ChoosePanel();
    void OpenPanel();
    void ShowWithSound();
    void HidePanels();

    /// By the name of the template. Panels are created when they are first shown.
    std::map<std::string, Ref<SceneObject>> m_tooltipDataPanelDic;
    Ref<SceneObject> m_currentTooltipObject;
    std::string m_tooltipSystem;
};

/// Places a corner of its panel at the touched position.
class UITooltipPressPos : public Component {
    DESCRIBE(UITooltipPressPos, Component)
public:
    Ref<Widget> m_Container;

    void SetPosAndAnchor(const Vec3& pos, ePressTipAnchorType anchor);
};

}  // namespace game
