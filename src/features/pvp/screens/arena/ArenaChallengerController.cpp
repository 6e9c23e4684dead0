/*
 * Shows one arena opponent and keeps it up to date. Register subscribes to the opponent's entry in
 * the player data; each change then reaches OnChallengerListener, which fills the labels, enables
 * the button and shows the hero's model. Clean ends the subscription and empties the card. Clicks
 * are passed on through the two delegates, but only once an opponent is known.
 */
#include "features/pvp/screens/arena/ArenaChallengerController.h"

#include "characters/views/UI3DLobby.h"
#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ArenaChallengerController, nameLabel, rankLabel, rankTopFlag, startButton, modelTexture,
                 OnChallengeClick, OnCheckClick)

static const char* GetFlagName(int32_t rank) {
    switch (rank) {
        case 0: return "Ty_Arena_Icon_Tiaozhan";
        case 1: return "Ty_Arena_Icon_Yin";
        case 2: return "Ty_Arena_Icon_Tong";
        default: return "";
    }
}

void ArenaChallengerController::Register(const std::string& dataId) {
    // The same id keeps its listener and what is shown; only another id empties the card first.
    if (dataId == DataId) return;
    Clean();
    DataId = dataId;
    GameDataLumoxManager::Instance().RegisterListener(DataId, {this, &ArenaChallengerController::OnChallengerListener});
}

void ArenaChallengerController::Clean() {
    // The exchange empties DataId while handing over the old id, so a second Clean finds nothing
    // to unregister.
    if (!DataId.empty())
        GameDataLumoxManager::Instance().UnRegisterListener(std::exchange(DataId, ""),
                                                            {this, &ArenaChallengerController::OnChallengerListener});
    Challenger.reset();
    nameLabel->SetText("");
    rankLabel->SetText("");
    rankTopFlag->SetSpriteName("");
    ZVUIUtil::SetGreyButtonEnable(*startButton, false);
}

void ArenaChallengerController::OnChallengerListener(const std::string&, INodeData& data) {
    // The entry must be an ArenaChallenger: a cast to a reference throws std::bad_cast for other
    // types.
    const auto& challenger = dynamic_cast<const ArenaChallenger&>(data);
    Fill(challenger);
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(challenger.charId);
    ShowModel(hero ? hero->model_name : "");
}

void ArenaChallengerController::Fill(const ArenaChallenger& challenger) {
    Challenger = challenger;
    // Ranks count from 0, so rank 0 is shown as place 1. Widening before the addition keeps the
    // highest int32_t from overflowing.
    rankLabel->SetText(Localizer::Format("ID_ARENA_PLACE", int64_t{challenger.rank} + 1));
    nameLabel->SetText(challenger.name);
    rankTopFlag->SetSpriteName(GetFlagName(challenger.rank));
    ZVUIUtil::SetGreyButtonEnable(*startButton, true);
}

void ArenaChallengerController::ShowModel(const std::string& modelName) {
    ActiveModel(!modelName.empty());
    if (modelName.empty()) return;
    // The lobby is made for the first model and then reused; a name it already shows isn't set
    // again.
    if (!lobby) lobby = UI3DLobby::Create(*modelTexture);
    if (lobby && lobby->VariantName() != modelName) lobby->SetVariantName(modelName);
}

void ArenaChallengerController::ActiveModel(bool isShown) {
    SetShown(modelTexture, isShown);
}

void ArenaChallengerController::OnChallengeClick() {
    if (Challenger) onChallenge(*Challenger);
}

void ArenaChallengerController::OnCheckClick() {
    if (Challenger) onCheck(*Challenger);
}

}  // namespace game
