#pragma once

#include "features/partners/ZVPartnerData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
class TweenPosition;
}  // namespace engine

namespace game {

class UI3DLobby;
class ZVPartnerCultivateController;
class ZVPartnerListTableScroll;
struct OnPartnerSelect;

ENUM(ePartnerHudType, EMPTY = -1, LEFT, RIGHT)

/// "ZVPartnerView": all partners of the game, owned or not. Below the selected partner's model are the list on the left
/// and the cultivation panel on the right, which slide sideways together. A selection raises OnPartnerSelect.
///
/// Opened with the initial HudType. "SmallPartnerView" is the same screen.
class ZVPartnerHudController : public UIController {
    DESCRIBE(ZVPartnerHudController, UIController)
public:
    using HudType = ePartnerHudType;
    /// The tabs of the list. From N on, the values are also those of a hero's role_grade.
    enum class PartnerGrade : int32_t { ALL, N, R, SR, SSR };

    static constexpr int CharacterPoolSize = 10;

    Ref<ZVPartnerListTableScroll> TableScroll;
    /// In the order of PartnerGrade.
    std::vector<Ref<Button>> TypeBtnList;
    /// Marks the current tab. Has the same parent as the tabs.
    Ref<Sprite> FlagSprite;
    Ref<Label> NameLabel;
    Ref<Label> FightLabel;
    Ref<TextureWidget> LobbyTexture;
    /// The parent of the two arrows.
    Ref<SceneObject> SwitchTran;
    Ref<Button> EquipBtn;
    Ref<Button> CultivateBtn;
    /// Only shown if the selected partner can be summoned.
    Ref<Button> SummonBtn;
    Ref<Button> SwitchRightBtn;
    Ref<Button> SwitchLeftBtn;
    Ref<Sprite> PartnerQualitySprite;
    Ref<Sprite> LeaderSprite;
    Ref<SceneObject> ListHalf;
    Ref<ZVPartnerCultivateController> CultivateController;
    /// Slides the list and the panel between LeftPos and RightPos.
    Ref<TweenPosition> TweenPos;
    Vec3 LeftPos{0};
    Vec3 RightPos{-1275, 0, 0};

    HudType CurHudType() const { return curHudType; }
    void SetCurHudType(HudType half);
    PartnerGrade CurPartnerGrade() const { return curPartnerGrade; }
    void SetCurPartnerGrade(PartnerGrade grade);
    /// Null if none is selected.
    const PartnerPtr& CurSelectPartner() const { return curSelectPartner; }
    void SetCurSelectPartner(const PartnerPtr& partner);

    void OnPartnerTypeBtnClick(int32_t grade);
    void OnCultivateBtnClick();
    void OnEquipBtnClick();
    void OnSummonBtnClick();
    void OnSwitchLeftBtnClick() { SelectNeighbour(-1); }
    void OnSwitchRightBtnClick() { SelectNeighbour(1); }
    void OnSlideFinished() { SetCurHudType(slideTarget); }

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCancelButtonClick() override;
    void OnFocus() override;
    void OnCreated() override;

private:
    void RebuildList();
    void OnSelected(const OnPartnerSelect& event);
    void OnCultivated();
    void OnGained();
    void SelectFirst();
    /// The partner this many entries after the selected one; null beyond the ends of the list.
    PartnerPtr GetNeighbour(int step) const;
    void SelectNeighbour(int step);
    void ShowFightRating();
    void ShowButtons();
    Task ShowModel(std::string modelName);
    void SlideTo(HudType half);

    HudType curHudType = HudType::EMPTY;
    HudType slideTarget = HudType::LEFT;
    PartnerGrade curPartnerGrade = PartnerGrade::ALL;
    PartnerPtr curSelectPartner;
    PartnerList partnerDataList;
    Ref<UI3DLobby> Lobby;
    std::string ModelName;
    TaskHandle modelEntrance;
};

}  // namespace game
