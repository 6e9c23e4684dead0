#pragma once

#include "core/Names.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"

namespace game {

/// The name and badge of a new legion.
class LegionCreateView : public Component {
    DESCRIBE(LegionCreateView, Component)
public:
    Ref<TextInput> input;
    Ref<Label> costLabel;
    Ref<Sprite> legionIconSpt;
    Ref<Button> sendCreateBtn;
    Delegate<void()> onClickChangeLegionIcon;
    Delegate<void(const std::string& name, const std::string& badgeSprite)> onClickSendCreateLegion;

    /// An empty name keeps the badge.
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
    /// Gets an empty name if no badge was chosen.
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
    /// Gets the chosen badge.
    Ref<Sprite> Icon;
    /// In the order of the badge ids.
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
    /// The two places where the screen behind shows the badge.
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

/// Opens the rename view from the legion's badge.
class LegionQRPtest : public Component {
    DESCRIBE(LegionQRPtest, Component)
public:
    Ref<SceneObject> NameEdit;
    Ref<SceneObject> IconEdit;

    void OnIconClick() { NameEdit->SetActive(true); }
    void OnCreated() override;
};

/// Gives the label on its object a black copy as a shadow.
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
