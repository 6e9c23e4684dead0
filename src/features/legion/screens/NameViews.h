#pragma once

#include "core/Names.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

/// Where the player enters the name and badge of a new legion.
class LegionCreateView : public Component {
    DESCRIBE(LegionCreateView, Component)
public:
    Ref<TextInput> input;
    Ref<Label> costLabel;
    Ref<Sprite> legionIconSpt;
    Ref<Button> sendCreateBtn;
    Delegate<void()> onClickChangeLegionIcon;
    Delegate<void(const std::string& name, const std::string& badgeSprite)> onClickSendCreateLegion;

    /// With an empty name, the badge doesn't change.
    void SetLegionIcon(const std::string& spriteName);

    void OnInputChanged();
    void OnClickChangeLegionIcon() { onClickChangeLegionIcon(); }
    void OnClickSendCreateLegion() { onClickSendCreateLegion(input->GetValue(), legionIconSpt->GetSpriteName()); }
    void OnClickClose();
    void OnEnabled() override;
};

class LegionChangeIconItem : public Component {
    DESCRIBE(LegionChangeIconItem, Component)
public:
    Ref<Sprite> icon;
    Ref<Button> btn;
    Delegate<void(const std::string&, Button&)> choiceIconAction;

    void OnClickIcon() { choiceIconAction(icon->GetSpriteName(), *btn); }
};

/// The badge picker of the create view.
class LegionChangeIconView : public Component {
    DESCRIBE(LegionChangeIconView, Component)
public:
    Ref<Sprite> activeSprite;
    std::vector<Ref<LegionChangeIconItem>> listItems;
    /// Called with the badge's sprite, or an empty name if none was selected.
    Delegate<void(const std::string&)> confirmIconAction;

    void OnChoiceIcon(const std::string& iconName, Button& btn);
    void OnClickConfirm();
    void OnClickClose() { GetSceneObject().SetActive(false); }
    void OnCreated() override;
    void OnEnabled() override;

private:
    std::string choiceSpriteName;
};

/// The badge picker of the rename view.
class LegionIconEditView : public Component {
    DESCRIBE(LegionIconEditView, Component)
public:
    /// Shows the selected badge.
    Ref<Sprite> Icon;
    /// Indexed by badge id.
    std::vector<Ref<Button>> IconButtons;
    int32_t IconID = 0;

    void GetIcon(int32_t iconID);
    void BtnClicked();
    void OnClickClose() { GetSceneObject().SetActive(false); }
};

/// Changes the legion's name and badge.
class LegionNameEditView : public Component {
    DESCRIBE(LegionNameEditView, Component)
public:
    /// The two sprites with the badge on the screen behind this view.
    Ref<Sprite> LegionIcon;
    Ref<Sprite> JxIcon;
    Ref<Sprite> Icon;
    Ref<LegionIconEditView> IconEditView;
    Ref<Label> NameLabel;
    Ref<TextInput> BtInput;

    void OnClickChangeLegionName();
    void EditIconClicked();
    void OnClickClose() { GetSceneObject().SetActive(false); }
    void OnEnabled() override;

private:
    static void ResProcess(const Value& result);
};

/// Opens the rename view when the player taps the legion's badge.
class LegionQRPtest : public Component {
    DESCRIBE(LegionQRPtest, Component)
public:
    Ref<SceneObject> NameEdit;
    Ref<SceneObject> IconEdit;

    void OnIconClick() { NameEdit->SetActive(true); }
    void OnCreated() override;
};

/// Adds a shadow to the label on its object: a black copy of the label.
class newUILabel : public Component {
    DESCRIBE(newUILabel, Component)
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<Label> parent;
    Ref<Label> son;
};

}  // namespace game
