/*
 * Pays out the rewards for an enemy's death. SetServerData stores what the server assigned,
 * OnStarted subscribes to the death event, and OnDeath gives the experience and scatters the loot.
 * The data must be there before the enemy dies, because OnDeath reads it at that moment. A flag
 * blocks a second payout until the object is enabled again.
 */
#include "dungeon/objects/RewardsComponent.h"

#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/stats/BaseStatsComponent.h"
#include "characters/stats/XPComponent.h"
#include "core/runtime/Debug.h"
#include "dungeon/objects/LootDrops.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "service/login/LoginManager.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(RewardsComponent)

/// In units on the ground.
static constexpr float kExperienceRadius = 1;
/// Between 0 and 1. Only spawn data of old levels had orbs.
static constexpr float kOrbDropChance = 0;

void RewardsComponent::SetServerData(const CharacterData* data) {
    // Everything is cleared first, so that null leaves nothing behind from data set earlier.
    PredeterminedCharacterData.reset();
    PredeterminedDrops.reset();
    PredeterminedXP = 0;
    if (!data) return;
    PredeterminedCharacterData = *data;
    PredeterminedXP = data->XP;
    PredeterminedDrops = data->GetDropsForPlayer(QZ::Lumox::LoginManager::Instance().LocalUserId().ToString());
}

void RewardsComponent::OnStarted() {
    // Without a BaseStatsComponent nothing calls OnDeath, and the object gives no rewards.
    if (auto* stats = GetSceneObject().Get<BaseStatsComponent>()) stats->onDeath.Add(this, &RewardsComponent::OnDeath);
}

void RewardsComponent::GiveExperience(const SceneObject* killer) const {
    // A copy, since whoever hears of a new level may remove a player.
    for (const Ref<PlayerController>& controller : std::vector(PlayerManager::sPlayerControllers())) {
        if (!controller) continue;
        const SceneObject& player = controller->GetSceneObject();
        // The killer gets no exception: from a distance of 1 or more, a player receives nothing.
        if (GameUtils::GetDistSqXZ(player.GetPosition(), GetSceneObject().GetPosition()) >=
            GameUtils::Square(kExperienceRadius))
            continue;
        // Each player in range gets the full amount rather than a share. The second argument tells
        // whether this player made the kill.
        if (auto* experience = player.Get<XPComponent>()) experience->AddXP(PredeterminedXP, &player == killer);
    }
}

void RewardsComponent::OnDeath(SceneObject* dead, SceneObject* killer, bool isForcedKill) {
    if (_hasBeenKilled) {
        QZ::Debug::LogError("Enemy cannot drop rewards twice! Why was onDeath event triggered twice?");
        return;
    }
    // This comes before the flag is set, so a forced kill pays nothing and doesn't use up the
    // payout.
    if (isForcedKill) return;
    _hasBeenKilled = true;
    FlippyComponent::ShuffleFlippyAngles();
    const auto* locomotion = dead->Get<LocomotionComponentAPP>();
    const Simulator* simulator = locomotion ? locomotion->Simulator() : nullptr;
    GiveExperience(killer);

    // The member pointer lets one lambda fill both kinds of orb, and the index differs so that
    // each asks for its own position.
    const auto dropOrb = [&](const std::string& path, int index, void (FlippyComponent::*fill)(float), float percent) {
        // A roll is at least 0, so with a chance of 0 this returns for both orbs.
        if (GetRandom().Range(0.0f, 1.0f) >= kOrbDropChance) return;
        const Vec3 place =
            FlippyComponent::GetDistributedFlippyPosition(*dead, index, simulator, eFlippyDistributionArc::FullCircle);
        SceneObject* orb = ObjectManager::GetNext(path, place);
        // The balance data holds percentages, while the component takes a fraction: 20 becomes
        // 0.2.
        if (auto* flippy = orb ? orb->Get<FlippyComponent>() : nullptr) (flippy->*fill)(percent / 100);
    };
    const GlobalBalanceData& balance = GlobalBalanceData::Instance();
    dropOrb("Bundles/VFX/FX_HealthOrb", 0, &FlippyComponent::SetHealth, balance.healthOrbRestore);
    dropOrb("Bundles/VFX/FX_ManaOrb", 1, &FlippyComponent::SetMana, balance.manaOrbRestore);

    // An empty list still counts as assigned and goes to DropLoot. The warning is for a missing
    // list.
    if (PredeterminedDrops) DropLoot(*PredeterminedDrops, *dead, simulator, eFlippyDistributionArc::FullCircle);
    else
        QZ::Debug::LogWarning("Character ({0}) should have been assigned loot by server, but was not.",
                              dead->GetName());
}

}  // namespace game
