/*
 * Fills the port's screen from the player's cached record and sends its two requests, one for a
 * new list of opponents and one for an attack. An update of the bound record runs LoadFromCache,
 * which copies the record into m_team and m_challengers, and only if that succeeds does Fill write
 * the copies to the widgets. Each row gets its data through Setup and keeps just the opponent's
 * uid for a later attack. The reply handlers draw no new data themselves; they only deal with
 * buttons, menus and scenes.
 */
#include "scenes/city/screens/PvpMenuController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Clamp.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/BuildingTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"
#include "scenes/SceneScreens.h"
#include "scenes/city/CityViewController.h"
#include "scenes/city/screens/BuildingResAnim.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/common/labels/MiddleWareDataLookup.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PvpChallengerController, portraitSprite, titleLabel, battleRatingLabel, wallLevelLabel, plunderButton,
                 OnPlunderButtonClick)
DESCRIBE_MEMBERS(PvpMenuController, port, heroSprite, heroTitleLabel, battleRatingLabel, partners, challengers,
                 refreshCostLabel, plunderCountLabel, refreshCountLabel, refreshButton, OnRefreshButtonClick)

constexpr char kViewName[] = "PortView";

/// The server writes these numbers as texts, too.
static int32_t ReadNumber(std::string_view key, const Value& entry) {
    // Going through text reads 12 and "12" alike. Text that doesn't parse as a 32-bit number
    // counts as 0.
    return ParseInt32(Dot::Find(key, entry).ToText()).value_or(0);
}

// Leaves plunderLeftCount at 0, because it isn't part of the entry. Load must set it afterwards,
// or the row's button stays unclickable.
PvpChallengerData PvpChallengerData::Parse(const Value& entry) {
    return {
        .uid = ReadNumber("uid", entry),
        .tplId = ReadNumber("tplId", entry),
        .characterId = ReadNumber("characterId", entry),
        .title = Dot::String("name", entry, ""),
        .portrait = Dot::String("portrait", entry, ""),
        .battleRating = ReadNumber("battleRating", entry),
        .wallLevel = ReadNumber("wallLevel", entry),
    };
}

void PvpChallengerController::Setup(const PvpChallengerData& challenger) {
    GetSceneObject().SetActive(true);
    uid = challenger.uid;
    portraitSprite->SetSpriteName(challenger.portrait + "_Main");
    titleLabel->SetText(challenger.title);
    battleRatingLabel->SetText(ToText(challenger.battleRating));
    wallLevelLabel->SetText(ToText(challenger.wallLevel));
    // The count is the player's own, so all rows become unclickable together when it reaches 0.
    plunderButton->SetClickable(challenger.plunderLeftCount > 0);
}

void PvpChallengerController::Clean() {
    GetSceneObject().SetActive(false);
}

void PvpChallengerController::OnPlunderButtonClick() {
    // Cached before the request goes out. A refusal removes the entry again, while an accepted
    // attack closes the view and leaves the entry in place.
    GlobalMenuManager::PushCache(kViewName);
    plunderButton->SetClickable(false);
    // Captures the button's Ref and not the row itself, and tests it before use, as the reply can
    // come after the screen has gone.
    const auto onReply = [button = plunderButton](bool isAccepted) {
        if (isAccepted) return GlobalMenuManager::Instance()->CloseMenu(kViewName);
        GlobalMenuManager::RemoveCache(kViewName);
        if (button) button->SetClickable(true);
        SceneScreens::ReturnToScene();
    };
    // The uid is copied into the request here, so a Setup with another challenger in the meantime
    // can't redirect the attack.
    SceneScreens::ShowLoading([opponent = uid, onReply] { CityViewController::RequestPvpAttack(opponent, onReply); });
}

void PvpMenuController::OnCreated() {
    Super::OnCreated();
    port->OnUpdateEvent.Add(this, &PvpMenuController::OnPortUpdate);
}

void PvpMenuController::OnEnabled() {
    // The overlays stay hidden just as long as this screen is enabled; OnDisabled shows them
    // again.
    BuildingResAnimController::ShowOverlays(false);
}

void PvpMenuController::OnDisabled() {
    BuildingResAnimController::ShowOverlays(true);
}

void PvpMenuController::OnPortUpdate(MiddleWareDataLookup*, const std::string&) {
    // After a failed load the widgets keep what they showed before.
    if (LoadFromCache()) Fill();
}

bool PvpMenuController::LoadFromCache() {
    const std::string path = port->DefaultDataID();
    const Value info = Dot::Find(path, GetPlayerData());
    if (!info.IsNone()) return Load(info);
    Debug::LogError("PvpMenuController.LoadFromCache: {0} not found in cache", path);
    return false;
}

bool PvpMenuController::Load(const Value& info) {
    // Both checks return before m_team or m_challengers is touched, so a bad record leaves the
    // previous data whole.
    if (!info.As<Table>()) {
        Debug::LogError("PvpMenuController.Load: info is null");
        return false;
    }
    CityViewController::LoadTables();
    const auto row = BuildingTemplateManager::Instance().GetPort(ReadNumber("id", info));
    if (!row) {
        Debug::LogError("PvpMenuController.Load: port id not found {0}", ReadNumber("id", info));
        return false;
    }
    // The record counts what is used and the row what is allowed: 10 allowed and 3 used leave 7.
    // Subtracting in 64 bits and then clamping keeps odd numbers from overflowing. Replacing the
    // whole struct also empties the portraits, to which LoadTeam appends; otherwise partners would
    // pile up with each update.
    m_team = {
        .BattleRating = ReadNumber("battleRating", info),
        .RefreshCost = row->refresh_cost,
        .PlunderLeftCount = ClampToInt32(int64_t{row->action_count} - ReadNumber("actionCount", info)),
        .PlunderTotalCount = row->action_count,
        .RefreshLeftCount = ClampToInt32(int64_t{row->refresh_count} - ReadNumber("refreshCount", info)),
        .RefreshTotalCount = row->refresh_count,
    };
    LoadTeam(Dot::Array("team", info, List()));
    m_challengers.clear();
    for (const Value& entry : Dot::Array("challengers", info, List())) {
        m_challengers.push_back(PvpChallengerData::Parse(entry));
        m_challengers.back().plunderLeftCount = m_team.PlunderLeftCount;
    }
    return true;
}

void PvpMenuController::LoadTeam(const List& members) {
    for (const Value& member : members) {
        const int32_t id = Dot::Integer("hero_id", member, -1);
        const Value hero = Dot::Find("heroStats." + ToText(id), GetPlayerData());
        if (!hero.As<Table>()) {
            Debug::LogError("PvpMenuController.Load: member not found {0}", id);
            // One unknown member doesn't spoil the screen: it is logged and skipped, and the
            // partners after it move up a slot.
            continue;
        }
        std::string portrait = Dot::String("portrait", hero, "");
        if (portrait.empty()) portrait = BuddyAttributesManager::GetTemplateIcon(Dot::Integer("template_id", hero, 0));
        const std::string type = Dot::String("type", hero, "");
        if (type == "buddy") m_team.partnerPortraits.push_back(portrait);
        // Partners keep the order of the list, but there is one hero's portrait, so a later "hero"
        // replaces an earlier one.
        if (type == "hero") m_team.heroPortrait = portrait;
    }
}

void PvpMenuController::Fill() {
    battleRatingLabel->SetText(ToText(m_team.BattleRating));
    heroSprite->SetSpriteName(m_team.heroPortrait + "_Main");
    heroTitleLabel->SetText(Dot::String("name", GetPlayerData(), ""));
    // Loops over the widgets and not the data: with 4 slots and 2 partners, the last two slots get
    // an empty name, and partners beyond the last slot aren't shown.
    for (size_t i = 0; i < partners.size(); ++i)
        partners[i]->SetSpriteName(i < m_team.partnerPortraits.size() ? m_team.partnerPortraits[i] + "_Skill" : "");
    for (size_t i = 0; i < challengers.size(); ++i) {
        if (i < m_challengers.size()) challengers[i]->Setup(m_challengers[i]);
        else challengers[i]->Clean();
    }
    refreshButton->SetClickable(m_team.RefreshLeftCount > 0);
    const int32_t cost = m_team.RefreshCost;
    // Groups the thousands with a space. D3 keeps the zeros: 12005 becomes "12 005", not "12 5".
    refreshCostLabel->SetText(cost < 1000 ? ToText(cost) : Format("{0} {1:D3}", cost / 1000, cost % 1000));
    plunderCountLabel->SetText(Format("{0}/{1}", m_team.PlunderLeftCount, m_team.PlunderTotalCount));
    refreshCountLabel->SetText(Format("{0}/{1}", m_team.RefreshLeftCount, m_team.RefreshTotalCount));
}

void PvpMenuController::OnRefreshButtonClick() {
    // Blocks further taps until the reply comes.
    refreshButton->SetClickable(false);
    const auto onReply = [this](bool success) {
        if (success) IgnoreSecondTap();
        // Reads the count when the reply arrives, so it respects a record that was updated in the
        // meantime.
        refreshButton->SetClickable(m_team.RefreshLeftCount > 0);
    };
    CityViewController::RequestPvpEnemyList({this, onReply});
}

}  // namespace game
