#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/world/OrvikTemplates.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Grid;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class MainLineDungeonNode;
class UIShowItem;

/// The dialog of the chapter screen for an orb statue, a box with a password, or a main battle.
class ChapterDialogController : public Component {
    DESCRIBE(ChapterDialogController, Component)
public:
    enum class DialogType { Starorb, PasswordBox, MainBattle };

    Ref<SceneObject> StarorbTran;
    Ref<SceneObject> PasswordBoxTran;
    Ref<SceneObject> MainBattleTran;
    Ref<Label> TitleLabel;

    Ref<SceneObject> CollectTran;
    Ref<SceneObject> WishTran;
    std::vector<Ref<SceneObject>> StarorbList;
    Ref<Button> WishBtn;
    Ref<Label> WishLabel;
    /// Copied for each wish. Has the child "Label".
    Ref<SceneObject> ItemInstance;
    Ref<Grid> ItemContainerGrid;

    /// The name of each button is added to the password when it is pressed.
    std::vector<Ref<Button>> PasswordBtnList;
    Ref<Button> BoxBtn;

    Ref<Label> CampaignDesc;
    std::vector<Ref<Sprite>> StarList;
    Ref<Button> BlitzBtn;
    Ref<Button> MultiBlitzBtn;
    Ref<Label> BlitzLabel;
    Ref<Label> VigroCostLabel;
    Ref<Label> VigorLeftLabel;
    std::vector<Ref<UIShowItem>> DropItemList;

    void ShowDialog(MainLineDungeonNode* node);
    DialogType CurType() const { return curType; }
    void SetCurType(DialogType type);
    /// If there isn't enough vigor for this many runs, shows a message and returns false.
    static bool IsVigorEnough(int32_t time);

    void OnQuitBtnClick();
    void OnWishBtnClick();
    void OnSelectBtnClick();
    void OnPasswordBtnClick(Button* button);
    void OnPasswordBoxBtnClick();
    void OnBlitzBtnClick() { Blitz(1); }
    void OnMultiBlitzBtnClick() { Blitz(10); }
    void OnEnterBtnClick();

private:
    const OrvikMainChapterTemplate& GetChapter() const;
    bool HasAllOrbs() const;
    void InitStarorb();
    void InitPasswordBox();
    void InitMainBattle();
    void ShowVigor();
    void Blitz(int32_t times);

    DialogType curType = DialogType::Starorb;
    Ref<MainLineDungeonNode> Node;
    std::vector<Ref<SceneObject>> itemList;
    std::string InputPassword;
};

}  // namespace game
