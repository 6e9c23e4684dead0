/*
 * Fills one slot of the hero grid and turns a tap on it into a selection or an explanation.
 * SetData stores the hero's id and the reason that blocks it, and OnChoiceClick later reads only
 * these two, so a tap goes by the data of the latest SetData. Between two such calls, the
 * highlight follows NotifyChangeChoiceHero, which compares the selected hero's id with the stored
 * one.
 */
#include "features/pvp/screens/herobattle/ZVHeroBattleChoiceItem.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "features/pvp/screens/herobattle/HeroBattleWidgets.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVHeroBattleChoiceItem, activeGO, disableGO, headIocnHelp, spendLabel, typeSpt, ssrSpt,
                 qualityRoundSpt, choiceLightSpt, lockSpt, forbidSpt, StartFZ, OnChoiceClick)

static const char* FindObstacle(const HeroBattleChoiceCellData& hero, eChoiceState choiceState) {
    // The first match decides which text is shown. A ban comes first because it blocks the hero in
    // both phases.
    if (hero.isBan) return "ID_HEROBATTLE_TIP_BANNED";
    // Any hero can be banned, owned or not.
    if (choiceState == eChoiceState::Ban) return "";
    if (!hero.isUnLock && !hero.isFree) return "ID_HEROBATTLE_TIP_LOCKED";
    if (!hero.isSpend) return "ID_HEROBATTLE_TIP_POINTS";
    if (hero.isUsed) return "ID_HEROBATTLE_TIP_PICKED";
    return "";
}

void ZVHeroBattleChoiceItem::OnCreated() {
    ZVHeroBattleEvent::Get().NotifyChangeChoiceHero.Add(this, &ZVHeroBattleChoiceItem::OnNotifyChangeChoiceHero);
}

void ZVHeroBattleChoiceItem::SetData(const HeroCell& cell, bool isChoice, eChoiceState choiceState) {
    _heroTplID = cell ? cell->heroTplID : -1;
    activeGO->SetActive(cell != nullptr);
    disableGO->SetActive(!cell);
    // For an empty slot, this drops the highlight before the early return. The old labels and tip
    // remain, but the id of -1 keeps OnChoiceClick from using them.
    SetIsChoice(cell && isChoice);
    if (!cell) return;

    spendLabel->SetText(cell->choiceSpend);
    HeroMarks::SetType(*typeSpt, cell->type);
    HeroMarks::SetQuality(*qualityRoundSpt, cell->quality);
    HeroMarks::SetSSR(*ssrSpt, cell->ssrType);
    headIocnHelp->SetTextureName(cell->iconName);

    _strNoChoiceTips = FindObstacle(*cell, choiceState);
    headIocnHelp->target->SetColour(_strNoChoiceTips.empty() ? ZVUIUtil::NormalColor : ZVUIUtil::DisenableColor);
    SetShown(forbidSpt, cell->isBan);
    SetShown(lockSpt, choiceState != eChoiceState::Ban && !cell->isBan && !cell->isUnLock && !cell->isFree);
}

void ZVHeroBattleChoiceItem::SetIsChoice(bool isChoice) {
    _isChoice = isChoice;
    GetSceneObject().SetLocalScale(Vec3(isChoice ? 1.2f : 1));
    SetShown(choiceLightSpt, isChoice);
}

void ZVHeroBattleChoiceItem::OnChoiceClick() {
    if (_heroTplID == -1) return;
    if (_strNoChoiceTips.empty()) ZVHeroBattleEvent::Get().ChoiceHero(_heroTplID);
    else ShowTip(_strNoChoiceTips);
}

void ZVHeroBattleChoiceItem::StartFZ() {
    flipping.Stop();
    flipping = StartTask(Flip());
}

Task ZVHeroBattleChoiceItem::Flip() {
    constexpr float kTurnSeconds = 0.2f, kTotalSeconds = 0.45f;
    for (float time = 0; time < kTotalSeconds; time += GetClock().delta) {
        // The angle rises, holds and falls: 0.1 s gives 0.1 / 0.2, so 45 degrees; from 0.2 to 0.25
        // s it stays at 90; 0.35 s gives 45 again.
        const float turned = std::min({time, kTotalSeconds - time, kTurnSeconds}) / kTurnSeconds;
        GetSceneObject().SetLocalAngles({0, 90 * turned, 0});
        co_await NextFrame();
    }
    GetSceneObject().SetLocalAngles(Vec3(0));
}

}  // namespace game
