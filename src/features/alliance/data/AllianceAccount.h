#pragma once

#include "features/alliance/data/Nodes.h"

namespace game {

/// 0, the value before the server has sent the account, also means not joined.
enum class eAllianceState { None = 1, Joined, Leaved };

/// Amounts that a member has donated.
struct AllianceDonate {
    int32_t Gold = 0;
    int32_t HC = 0;
    int32_t Times = 0;

    void Read(const Value& obj);
};

/// The player's own membership. All times are server times in seconds.
struct AllianceAccount : UniformNode {
    eAllianceState State{};
    int32_t AllianceId = 0;
    double JoinTime = 0;
    double ApplyTime = 0;
    double LeaveTime = 0;
    AllianceDonate TotalDonated;
    int32_t DonateDegree = 0;
    /// The ids of the player's alliances, oldest first.
    std::vector<int32_t> History;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override;
};

/// An application to join an alliance.
struct AllianceApply {
    int64_t Uid = 0;
    std::string Name;
    int32_t AllianceId = 0;
    double ApplyTime = 0;
    int32_t Race = 0;
    int32_t DonateDegree = 0;
    int32_t Level = 0;
};

/// The applications that the player has sent.
struct AllianceAccountApplies : INodeData {
    SharedRows<AllianceApply> AccountApplies;

    std::shared_ptr<AllianceApply> Find(int32_t aid) const {
        return FindRow(AccountApplies, &AllianceApply::AllianceId, aid);
    }
    void Add(std::shared_ptr<AllianceApply> apply) { AccountApplies.push_back(std::move(apply)); }
    void Remove(int32_t aid) { RemoveRows(AccountApplies, &AllianceApply::AllianceId, aid); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { AccountApplies.clear(); }
};

/// The applications that others have sent to the player's alliance.
struct AllianceDetailApplies : INodeData {
    SharedRows<AllianceApply> DetailApplies;

    std::shared_ptr<AllianceApply> Find(int64_t uid) const { return FindRow(DetailApplies, &AllianceApply::Uid, uid); }
    void Remove(int64_t uid) { RemoveRows(DetailApplies, &AllianceApply::Uid, uid); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { DetailApplies.clear(); }
};

}  // namespace game
