#pragma once

#include "ui/framework/menus/MenuManager.h"

#include <map>
#include <vector>

namespace engine {
class Widget;
}

namespace game {

class UIBindableItemDataLookup;

/// The corner of a tooltip that lies at the touch.
ENUM(ePressTipAnchorType, RightUp = 1, RightDown, LeftDown, LeftUp)

/// The panel for a family of tooltips in one context.
struct TooltipLibraryEntry {
    DESCRIBE_RECORD(TooltipLibraryEntry)
    std::string systemName;
    std::string contextName;
    Ref<SceneObject> tooltipObject;
};

/// A component of a panel that describes a skill and may offer to use it.
class ISkillTooltip {
public:
    virtual ~ISkillTooltip() = default;
    virtual void SetUseState(bool isSkillPanel, bool isCanUse, bool isHaveUse, const Delegate<void()>& useCallback) = 0;
};

/// An item slot whose tooltip is about something else than its default path, such as the gem in a socket.
class ITooltipSource {
public:
    virtual ~ITooltipSource() = default;
    /// Called just before the tooltip opens; returns the path of the item.
    virtual std::string PrepareTooltip() = 0;
};

/// Shows one tooltip at a time. It writes what the tooltip is about below "tooltip" in the player's data, and opens the
/// panel that UI/Tooltips.template.json lists for it; the panel's widgets are bound to those paths. Requests are
/// ignored while a tooltip is shown.
class UITooltipManager : public MenuManager {
    DESCRIBE(UITooltipManager, MenuManager)
public:
    static constexpr char kTarget[] = "tooltip.target";
    /// Present when the target is an item's id, not the path of something that the player has.
    static constexpr char kUnhave[] = "tooltip.unhave";
    /// The worn pieces that the target is compared with.
    static constexpr char kCompare[] = "tooltip.compare";
    static constexpr char kCompare2[] = "tooltip.compare_2";

    std::vector<TooltipLibraryEntry> tooltipLibrary;
    Ref<SceneObject> tooltipDataPanelRoot;
    std::string ShowToolTipSound = "UI/General/ToolTip/Open";
    std::string HideToolTipSound = "UI/General/ToolTip/Close";

    /// Made at its first use. Null, with a warning, before there is a UI.
    static UITooltipManager* Instance();

    /// For the table at a path, or at the path that stands there; its "system" chooses the panel.
    void DisplayTooltip(const std::string& dataID);
    void DisplayTooltipFromUIBindableItem(UIBindableItemDataLookup& tooltipTarget);
    /// For an item's id.
    void DisplayTooltipSrc(const std::string& dataID, const std::string& tooltipSystem,
                           const std::string& context = "default");
    /// For a skill. The panel keeps the place that its template gives it.
    void DisplayTooltipForPress(const std::string& dataID, const std::string& tooltipSystem, const std::string& context,
                                const Vec3& pos, ePressTipAnchorType anchor, bool isSkillPanel = false,
                                bool isCanUse = false, bool isHaveUse = false,
                                const Delegate<void()>& useCallback = {});
    /// At a world position, if the panel has a UITooltipPressPos.
    void DisplayResSrcTooltip(const std::string& id, const std::string& tooltipSystem, const std::string& context,
                              const Vec3& pos, ePressTipAnchorType anchor);

    /// Doesn't close the panel's screen: panels call it when they leave the stack.
    void HideTooltip();
    void HideTooltipForPress();

    void OnCreated() override;

private:
    bool IsRefused(const std::string& target) const { return target.empty() || m_currentTooltipObject; }
    void Begin(const std::string& target, const std::string& tooltipSystem, const std::string& context);
    /// Makes the panel for the system and the record's context the current one; null if there is none.
    SceneObject* ChoosePanel();
    void OpenPanel();
    void ShowWithSound();
    void HidePanels();

    /// By the name of their template, each made when it is first shown.
    std::map<std::string, Ref<SceneObject>> m_tooltipDataPanelDic;
    Ref<SceneObject> m_currentTooltipObject;
    std::string m_tooltipSystem;
};

/// Puts a corner of its panel at a touch.
class UITooltipPressPos : public Component {
    DESCRIBE(UITooltipPressPos, Component)
public:
    Ref<Widget> m_Container;

    void SetPosAndAnchor(const Vec3& pos, ePressTipAnchorType anchor);
};

}  // namespace game
