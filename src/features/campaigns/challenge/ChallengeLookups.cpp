/*
 * Keeps the widgets for team health, camp points, buffs and effects in step with the player's
 * data. Each OnLookupUpdate turns the changed data into a slider, a label or visible objects. Two
 * methods write as well: RestHpSum clears the stored health, and UpdatePoint adds the daily camp
 * points to the cached data.
 */
#include "features/campaigns/challenge/ChallengeLookups.h"

#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/ChallengeTeam.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/login/Account.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChallengeHpDataLookup, HpSlider)
DESCRIBE_MEMBERS(ChallengeCampPointDataLookup, NumSlider, NumLabel)
DESCRIBE_MEMBERS(ChallengeBuffDataLookup, BuffObjList)
DESCRIBE_MEMBERS(ChallengeEffectDataLookup, EffectObj)

double ChallengeHpDataLookup::GetCurHpSum() {
    return ChallengeTeam::GetHpSum().current;
}

void ChallengeHpDataLookup::RestHpSum() {
    DataLookupsCache::Instance().CacheData(curHpInfoPath, Value());
}

void ChallengeHpDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto [current, maximum] = ChallengeTeam::GetHpSum();
    // With 450 of 600 the bar stands at 0.75. A maximum of 0 can't be divided by, so the bar is
    // then either full or empty.
    if (maximum != 0) HpSlider->SetValue(float(current / maximum));
    else HpSlider->SetValue(current == 0 ? 1 : 0);
}

void ChallengeCampPointDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto points = GetDefaultLookupData<Value>();
    // The old values serve as defaults, so an update that carries only "v" keeps the known
    // maximum. Until a maximum has arrived, nothing is drawn.
    cur = Dot::Integer("v", points, cur);
    max = Dot::Integer("max", points, max);
    if (max == 0) return;
    NumSlider->SetValue(float(cur) / float(max));
    NumLabel->SetText(Format("{0}/{1}", cur, max));
}

void ChallengeCampPointDataLookup::OnStarted() {
    Super::OnStarted();
    // Checks at once too, without waiting for the first interval.
    UpdatePoint();
    Coroutines::SetInterval({this, &ChallengeCampPointDataLookup::UpdatePoint}, 1000);
}

void ChallengeCampPointDataLookup::UpdatePoint() {
    constexpr int kTopUpHour = 17, kTopUp = 100;
    // Shared by all widgets, because the screen is created again after every battle.
    static Global<int> dayOfLastTopUp(Lifetime::Account);

    const DateTime now = Time::LocalNow();
    const int today = Time::GetDaysFromY2K(now);
    // The day is recorded only during the right hour, because the left test ends the expression
    // early. A check at 16:59 changes nothing, the first one from 17:00 records today and adds
    // 100, and later ones find today and return.
    if (now.Hour() != kTopUpHour || std::exchange(*dayOfLastTopUp, today) == today) return;
    // Added in 64 bits, so a large balance can't overflow.
    DataLookupsCache::Instance().CacheData(ChallengeDungeonMap::kCampPointPath,
                                           int64_t(ChallengeDungeonMap::GetCampPoint()) + kTopUp);
}

// The objects show how many buffs are on, not which: two active ones out of five show the first
// two objects.
void ChallengeBuffDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    int active = 0;
    for (const auto& [name, isOn] : Dot::Object("", value)) active += isOn == Value(true);
    ShowFirst(BuffObjList, active);
}

void ChallengeEffectDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    // A missing or unreadable value counts as 0 and hides the effect.
    EffectObj->SetActive(ParseInt32(value.ToText()).value_or(0) > 0);
}

}  // namespace game
