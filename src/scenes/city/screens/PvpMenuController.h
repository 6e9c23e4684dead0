#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class TextWidget;
}  // namespace engine

namespace game {

class DynamicUISprite;
class MiddleWareDataLookup;

struct PvpChallengerData {
    int32_t uid = 0;
    int32_t tplId = 0;
    int32_t characterId = 0;
    std::string title;
    std::string portrait;
    int32_t battleRating = 0;
    int32_t wallLevel = 0;
    /// The player's own.
    int32_t plunderLeftCount = 0;

    static PvpChallengerData Parse(const Value& entry);
};

/// A city that the player may plunder.
class PvpChallengerController : public Component {
    DESCRIBE(PvpChallengerController, Component)
public:
    Ref<DynamicUISprite> portraitSprite;
    Ref<TextWidget> titleLabel;
    Ref<TextWidget> battleRatingLabel;
    Ref<TextWidget> wallLevelLabel;
    Ref<Button> plunderButton;

    void Setup(const PvpChallengerData& challenger);
    /// Hides the row.
    void Clean();
    void OnPlunderButtonClick();

private:
    int32_t uid = 0;
};

/// The port, from which the player plunders other cities: the view "PortView".
class PvpMenuController : public UIController {
    DESCRIBE(PvpMenuController, UIController)
public:
    /// Bound to the port's record.
    Ref<MiddleWareDataLookup> port;
    Ref<DynamicUISprite> heroSprite;
    Ref<TextWidget> heroTitleLabel;
    Ref<TextWidget> battleRatingLabel;
    std::vector<Ref<DynamicUISprite>> partners;
    std::vector<Ref<PvpChallengerController>> challengers;
    Ref<TextWidget> refreshCostLabel;
    Ref<TextWidget> plunderCountLabel;
    Ref<TextWidget> refreshCountLabel;
    Ref<Button> refreshButton;

    /// False, with an error, if the record can't be shown.
    bool Load(const Value& info);
    /// The same with the record that the screen is bound to.
    bool LoadFromCache();
    void Fill();
    void OnRefreshButtonClick();

    bool IsFullscreen() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct PvpTeamData {
        int32_t BattleRating = 0;
        int32_t RefreshCost = 0;
        int32_t PlunderLeftCount = 0;
        int32_t PlunderTotalCount = 0;
        int32_t RefreshLeftCount = 0;
        int32_t RefreshTotalCount = 0;
        std::string heroPortrait;
        std::vector<std::string> partnerPortraits;
    };

    void OnPortUpdate(MiddleWareDataLookup* lookup, const std::string& data_id);
    void LoadTeam(const List& members);

    PvpTeamData m_team;
    std::vector<PvpChallengerData> m_challengers;
};

}  // namespace game
