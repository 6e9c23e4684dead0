/*
 * Converts invitations between the server's tables with short keys and typed records. Parsing
 * rejects a value that isn't a table or has an unreadable uid in one of its lists; other gaps are
 * filled with defaults. ToJson writes the same keys back, but leaves out the users who agreed and
 * the one who answered, so a round trip loses them.
 */
#include "features/alliance/InviteData.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

// One unreadable uid rejects the whole list, while an empty list is a valid result with no uids.
static std::optional<std::vector<int64_t>> ParseUids(const List& entries) {
    std::vector<int64_t> uids;
    for (const Value& entry : entries) {
        const auto uid = ParseInt64(entry.ToText());
        if (!uid) return std::nullopt;
        uids.push_back(*uid);
    }
    return uids;
}

std::optional<InviteData> InviteData::Parse(const Value& table) {
    if (!table.As<Table>()) return std::nullopt;
    const auto agreed = ParseUids(Dot::Array("a", table));
    const auto receivers = ParseUids(Dot::Array("t_uids", table));
    if (!agreed || !receivers) return std::nullopt;
    if (agreed->size() > 1) Debug::LogError("agreeUids.Count > 1");

    InviteData invite;
    invite.Id = Dot::String("_id", table, "");
    // Anything but "inv", even a missing type, counts as a request, and ToJson then writes it as
    // "req".
    invite.Type = Dot::String("t", table, "") == "inv" ? 1 : 0;
    invite.OpUid = Dot::Long("op_uid", table, 0);
    invite.AgreeUids = *agreed;
    invite.ReceiverUids = *receivers;
    invite.SenderName = Dot::String("s_name", table, "");
    invite.SenderUid = Dot::Long("s_uid", table, 0);
    invite.SendTime = Dot::Double("ts", table, 0);
    invite.DeadLine = Dot::Double("e", table, 0);
    invite.Catalog = Dot::String("c", table, "");
    invite.OrgnizationId = Dot::Find("o_id", table);
    if (const Table* data = Dot::Find("d", table).As<Table>()) invite.Data = *data;
    invite.Infos = Dot::Object("t_infos", table, Table());
    // Looks up each name by a path such as "42.name". A missing name is still added as an empty
    // text, so that ReceiverNames[i] belongs to ReceiverUids[i].
    for (const int64_t uid : invite.ReceiverUids) {
        invite.ReceiverNames.push_back(Dot::String(ToText(uid) + ".name", invite.Infos, ""));
        if (invite.ReceiverNames.back().empty()) Debug::LogError("receiveName==null uid={0}", uid);
    }
    return invite;
}

Table InviteData::ToJson() const {
    List receivers;
    for (const int64_t uid : ReceiverUids) receivers.Add(uid);
    const char* type = Type == 0 ? "req" : Type == 1 ? "inv" : "";
    return {{"_id", Id},          {"t", type},      {"t_infos", Infos}, {"t_uids", receivers}, {"s_name", SenderName},
            {"s_uid", SenderUid}, {"ts", SendTime}, {"e", DeadLine},    {"c", Catalog},        {"o_id", OrgnizationId},
            {"d", Data}};
}

std::optional<RemoveData> RemoveData::Parse(const Value& table) {
    if (!table.As<Table>()) return std::nullopt;
    // Missing texts become empty instead of failing, and the target stays a text that isn't
    // checked to be a number.
    return RemoveData{Dot::String("_id", table, ""), Dot::String("target", table, ""), Dot::String("c", table, "")};
}

}  // namespace QZ::Lumox
