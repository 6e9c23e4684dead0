/*
 * Combines the dungeon's static campaign data with the progress, rankings and items that the
 * server sends. A scene stores only its name and its progress; everything to display is looked up
 * by name on each call. The gift and damage lists share one reading path: OnUpdate clears the list
 * and calls OnMerge, which adds to the list or changes known members in place.
 */
#include "features/alliance/data/AllianceCopy.h"

#include "features/alliance/data/Reading.h"
#include "gamedata/templates/world/SceneTemplateManager.h"

namespace game {

using namespace QZ;

std::shared_ptr<const AllianceCampaignTemplate> AllianceCopyInfo::CampaignTemplate() const {
    const auto campaign = SceneTemplateManager::Instance().GetAllianceCampaign(Name);
    return campaign ? campaign : std::make_shared<AllianceCampaignTemplate>();
}

// Returns a copy, as do the getters below. An empty template is freed at the end of the statement,
// so a reference into it would dangle.
std::string AllianceCopyInfo::SceneName() const {
    return CampaignTemplate()->display_name;
}

int32_t AllianceCopyInfo::Locator() const {
    return CampaignTemplate()->locator;
}

std::string AllianceCopyInfo::Desc() const {
    return CampaignTemplate()->boss_desc;
}

std::string AllianceCopyInfo::Feature() const {
    return CampaignTemplate()->boss_factor;
}

std::vector<ShowItemData> AllianceCopyInfo::DropItems() const {
    return CampaignTemplate()->award_items;
}

std::string AllianceCopyInfo::ModelName() const {
    return CampaignTemplate()->show_monster;
}

std::string AllianceCopyInfo::BossIcon() const {
    return CampaignTemplate()->boss_icon;
}

int32_t AllianceCopyInfo::UnlockCost() const {
    return CampaignTemplate()->unlock_alli_balance;
}

int32_t AllianceCopyInfo::UnlockLevelLimit() const {
    return CampaignTemplate()->alli_level_limit;
}

void AllianceCopyBaseInfo::InitData() {
    // The entries are replaced, not reset. Code that still holds an old one no longer sees
    // updates.
    Infos.clear();
    for (const auto& [name, campaign] : SceneTemplateManager::Instance().GetAllianceCampaigns())
        Infos.push_back(std::make_shared<AllianceCopyInfo>(name));
}

static void ReadScene(AllianceCopyInfo& scene, const Value& obj) {
    ReadField(obj, "id", scene.Id);
    ReadField(obj, "state", scene.State);
    ReadField(obj, "openTime", scene.OpenTime);
}

void AllianceCopyBaseInfo::OnUpdate(const Value& obj) {
    ReadField(obj, "haveBattleNum", HaveBattleNum);
    ReadField(obj, "nextResetTime", NextResetTime);
    // The list is an object with campaign names as keys, which is why ReadScene doesn't read a
    // name.
    ReadKeyedRows(Infos, Dot::Object("list", obj), RowUpdate::Merge, &AllianceCopyInfo::Name, ReadScene);
}

void AllianceCopyGiftInfo::OnUpdate(const Value& obj) {
    Gifts.clear();
    OnMerge(obj);
}

void AllianceCopyGiftInfo::OnMerge(const Value& obj) {
    ReadField(obj, "haveAllocationNum", HaveAllocationNum);
    for (const Value& entry : Dot::Array("list", obj)) {
        auto member = Find(Dot::Long("uid", entry, 0));
        // The new entry is already in the list when it is filled below, because both pointers
        // share it.
        if (!member) member = Gifts.emplace_back(std::make_shared<AllianceCopyGiftMember>());
        ReadField(entry, "uid", member->Uid);
        ReadField(entry, "rank", member->Rank);
        ReadField(entry, "memberName", member->MemberName);
        ReadField(entry, "damagePercent", member->DamagePercent);
        ReadField(entry, "damageTotal", member->DamageTotal);
        ReadField(entry, "state", member->State);
    }
}

// Builds a complete row, so a missing key gives the default and not the member's earlier value.
static AllianceCopyRankItemData ReadRank(const Value& obj) {
    return {.m_Uid = Dot::Long("u", obj, 0),
            .m_Rank = Dot::Integer("r", obj, -1),
            .m_Level = Dot::Integer("l", obj, 0),
            .m_TemplateId = Dot::Integer("t_id", obj, 0),
            .m_CharacterId = Dot::Integer("c_id", obj, 0),
            .m_Name = Dot::String("un", obj, ""),
            .m_Damage = Dot::Integer("d", obj, 0),
            .m_DamagePercent = Dot::Double("dp", obj, 0)};
}

void AllianceCopyRankMembers::OnUpdate(const Value& obj) {
    Members.clear();
    // OnMerge sets the rank only if there is an entry, so an empty answer would otherwise leave
    // the old one.
    MyRank = -1;
    OnMerge(obj);
}

void AllianceCopyRankMembers::OnMerge(const Value& obj) {
    // The first entry is the player's own; the ranking follows.
    bool isOwnEntry = true;
    ForEachEntry(obj, [&](const std::string&, const Value& entry) {
        const AllianceCopyRankItemData row = ReadRank(entry);
        // True only for the first entry of each call, so every merged message must begin with the
        // player's own. Entries with the ranks 7, 1 and 2 set MyRank to 7 and add two members. A
        // known member is overwritten in place and keeps its position; a row without a uid can't
        // be matched and is appended.
        if (std::exchange(isOwnEntry, false)) MyRank = row.m_Rank;
        else if (const auto known = row.m_Uid != 0 ? Find(row.m_Uid) : nullptr) *known = row;
        else Members.push_back(std::make_shared<AllianceCopyRankItemData>(row));
    });
}

// The pointer is valid only until the next OnUpdate, which rebuilds the items.
const ShowItemData* AllianceInventoryInfo::Find(const std::string& id) const {
    const auto item = std::ranges::find(ItemDatas, id, &ShowItemData::id);
    return item == ItemDatas.end() ? nullptr : &*item;
}

void AllianceInventoryInfo::OnUpdate(const Value& obj) {
    ReadField(obj, "nextFreeTs", NextFreeTs);
    ReadField(obj, "cost", Cost);
    ItemDatas.clear();
    for (const Value& entry : Dot::Array("items", obj)) ItemDatas.emplace_back().SetData(entry);
}

}  // namespace game
