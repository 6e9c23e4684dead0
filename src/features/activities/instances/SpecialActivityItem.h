#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "gamedata/BattleType.h"
#include "gamedata/ShowItemData.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Label;
class Sprite;
class TextureWidget;
}  // namespace engine

namespace game {

class CampaignTextureCmp;
class UIDynamicShowItem;
class UIServerRequest;

/// One difficulty of a special activity, and whether the player can play it now.
struct SpecialActivityScrollItemData {
    int32_t id = 0;
    int32_t activityid = 0;
    std::string icon;
    int32_t difficulty = 0;
    int32_t level = 0;
    bool istimeok = false;
    bool islevelok = false;
    /// True for the hardest level that the player can enter.
    bool isShowFx = false;
    eBattleType battleType = eBattleType::None;
    int32_t leftTimes = 0;
    std::vector<ShowItemData> dropData;

    bool IsOpen() const { return istimeok && islevelok; }
    std::string GetDifficultyName() const;
};

class SpecialActivityItem : public Component {
    DESCRIBE(SpecialActivityItem, Component)
public:
    Ref<Button> itemBtn;
    Ref<CampaignTextureCmp> textureCmp;
    Ref<TextureWidget> texture;
    Ref<Sprite> difficultyIcon;
    Ref<Label> difficultyLabel;
    Ref<SceneObject> lockObj;
    Ref<Label> levelLimitLabel;
    Ref<SceneObject> expFxObj;
    Ref<SceneObject> goldFxObj;

    void SetItemData(const SpecialActivityScrollItemData& data);
    /// Opens the level's rewards.
    void OnItemClick();

private:
    void SetColor(bool isGrey);

    SpecialActivityScrollItemData itemData;
};

/// "SpecialActivityShowItemUI": a level's rewards and a button that starts its battle. The parameter is a
/// SpecialActivityScrollItemData.
class SpecialActivityShowItemController : public UIController {
    DESCRIBE(SpecialActivityShowItemController, UIController)
public:
    Ref<UIDynamicShowItem> m_Table;
    /// Its parameters are the battle type and the level's id.
    Ref<UIServerRequest> serverRequest;
    Ref<Label> titleLabel;
    Ref<Label> flagLabel;

    void OnEnterBtnClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;

private:
    void OnRequestCombatTransition(QZ::Lumox::Response& response);

    SpecialActivityScrollItemData itemData;
};

}  // namespace game
