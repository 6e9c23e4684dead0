#pragma once

#include "features/alliance/data/Nodes.h"
#include "gamedata/ShowItemData.h"

namespace game {

struct AllianceCampaignTemplate;

enum class eAllianceCopyState { Lock, Unlock, Pass };

/// One boss scene of the alliance dungeon.
struct AllianceCopyInfo {
    /// The campaign's key in the game data.
    std::string Name;
    /// The server's id, which requests need.
    int32_t Id = 0;
    eAllianceCopyState State = eAllianceCopyState::Lock;
    int32_t OpenTime = 0;

    /// Returns an empty template, never null, if the game data doesn't contain the campaign.
    std::shared_ptr<const AllianceCampaignTemplate> CampaignTemplate() const;
    std::string SceneName() const;
    int32_t Locator() const;
    std::string Desc() const;
    std::string Feature() const;
    std::vector<ShowItemData> DropItems() const;
    std::string ModelName() const;
    std::string BossIcon() const;
    int32_t UnlockCost() const;
    int32_t UnlockLevelLimit() const;
};

/// The alliance's progress through its dungeon.
struct AllianceCopyBaseInfo : UniformNode {
    /// The number of challenges since the last reset.
    int32_t HaveBattleNum = 0;
    int32_t NextResetTime = 0;
    SharedRows<AllianceCopyInfo> Infos;
    /// The last scene that the player has entered, or null.
    std::shared_ptr<AllianceCopyInfo> CurrentCopyInfo;

    /// Creates an entry for every scene in the game data, all locked.
    void InitData();
    std::shared_ptr<AllianceCopyInfo> Find(const std::string& name) const {
        return FindRow(Infos, &AllianceCopyInfo::Name, name);
    }

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { Infos.clear(); }
};

struct AllianceCopyCost {
    int32_t Id = 0;
    int32_t Cost = 0;
};

struct AllianceCopyCoupleInfo {
    std::shared_ptr<AllianceCopyInfo> Left;
    std::shared_ptr<AllianceCopyInfo> Right;
};

enum class eAllianceCopyGiftAllocationState { Not, Have };

struct AllianceCopyGiftMember {
    int64_t Uid = 0;
    int32_t Rank = 0;
    std::string MemberName;
    int32_t DamagePercent = 0;
    int32_t DamageTotal = 0;
    eAllianceCopyGiftAllocationState State = eAllianceCopyGiftAllocationState::Not;
};

/// The members by damage, for giving out a dungeon's gifts. The server doesn't support this yet.
struct AllianceCopyGiftInfo : INodeData {
    int32_t HaveAllocationNum = 0;
    SharedRows<AllianceCopyGiftMember> Gifts;

    std::shared_ptr<AllianceCopyGiftMember> Find(int64_t uid) const {
        return FindRow(Gifts, &AllianceCopyGiftMember::Uid, uid);
    }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Gifts.clear(); }
};

/// A member's damage against one boss.
struct AllianceCopyRankItemData {
    int64_t m_Uid = 0;
    /// Negative if the member isn't ranked.
    int32_t m_Rank = -1;
    int32_t m_Level = 0;
    /// The hero's stat template. If below 1, m_CharacterId determines the portrait.
    int32_t m_TemplateId = 0;
    int32_t m_CharacterId = 0;
    std::string m_Name;
    int32_t m_Damage = 0;
    double m_DamagePercent = 0;
};

/// The damage ranking of the last requested scene, in the server's order.
struct AllianceCopyRankMembers : INodeData {
    SharedRows<AllianceCopyRankItemData> Members;
    /// Negative if the player isn't ranked.
    int32_t MyRank = -1;

    std::shared_ptr<AllianceCopyRankItemData> Find(int64_t uid) const {
        return FindRow(Members, &AllianceCopyRankItemData::m_Uid, uid);
    }
    void Remove(int64_t uid) { RemoveRows(Members, &AllianceCopyRankItemData::m_Uid, uid); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Members.clear(); }
};

/// The items that members can win in the lottery.
struct AllianceInventoryInfo : UniformNode {
    int32_t NextFreeTs = 0;
    /// The price of the next draw in diamonds; negative if no draw is possible.
    int32_t Cost = 0;
    std::vector<ShowItemData> ItemDatas;

    const ShowItemData* Find(const std::string& id) const;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { ItemDatas.clear(); }
};

}  // namespace game
