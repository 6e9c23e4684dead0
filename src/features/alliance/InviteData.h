#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// A request that other players can answer: an application to an alliance, a call for help or a duel.
struct InviteData {
    std::string Id;
    /// 1 for an invitation, 0 for a request.
    int32_t Type = 0;
    /// The user who answered.
    int64_t OpUid = 0;
    std::vector<int64_t> AgreeUids;
    std::vector<int64_t> ReceiverUids;
    /// One name per receiver; empty if the server didn't send it.
    std::vector<std::string> ReceiverNames;
    std::string SenderName;
    int64_t SenderUid = 0;
    double SendTime = 0;
    double DeadLine = 0;
    /// The kind of invitation, such as "alliance_join". Subscribers ignore the catalogs of other features.
    std::string Catalog;
    /// The alliance or user that the invitation is about, as a number or a text.
    Value OrgnizationId;
    Value Data;
    /// Details about the receivers, by uid.
    Table Infos;

    /// Empty if the value isn't a table or contains an invalid uid.
    static std::optional<InviteData> Parse(const Value& table);
    Table ToJson() const;
};

/// The removal of one receiver from an invitation.
struct RemoveData {
    std::string Id;
    std::string TargetUid;
    std::string Catalog;

    static std::optional<RemoveData> Parse(const Value& table);
};

}  // namespace QZ::Lumox
