/*
 * Turns the server's JSON about current events into lists of entries. Both list types read their
 * arrays through ReadEntries, which hands each entry the address found beside the array. An entry
 * keeps its own "data" table unparsed, and the GetData methods look values up in it by path when
 * they are asked. A MOTDData can also be built from a DynamicEventData, by filtering the entries
 * that were already read.
 */
#include "dungeon/social/DynamicEvents.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

namespace {

constexpr std::pair<std::string_view, eEventType> kEventTypes[] = {
    {"news_single", eEventType::NewsSingle},          {"news_multiple", eEventType::NewsMultiple},
    {"news_bullet_list", eEventType::NewsBulletList}, {"news_icon_list", eEventType::NewsIconList},
    {"news_small_ad", eEventType::NewsSmallAd},       {"dungeon", eEventType::Dungeon},
    {"pve_dungeon_mod", eEventType::PVEDungeonMod},   {"overworld_dungeon", eEventType::OverworldDungeon},
};

// The text must match a row exactly. An unknown or missing type becomes News instead of dropping
// the entry, so a new type needs a row in the table as well as an enum value.
eEventType ParseEventType(std::string_view text) {
    const auto found = std::ranges::find(kEventTypes, text, &std::pair<std::string_view, eEventType>::first);
    return found == std::end(kEventTypes) ? eEventType::News : found->second;
}

/// Leaves out entries that have no template, since nothing could show them.
template <class Entry>
std::vector<Entry> ReadEntries(std::string_view name, const Value& data) {
    // The address stands once beside the array, not in the items, so it is read before the loop
    // and copied into each entry.
    const std::string cdn = Dot::String("cdn", data, "");
    std::vector<Entry> entries;
    for (const Value& item : Dot::Array(name, data)) {
        Entry entry(cdn, item);
        if (!entry.TemplateName.empty()) entries.push_back(std::move(entry));
    }
    return entries;
}

}  // namespace

MOTDEntryData::MOTDEntryData(std::string cdn, const Value& data)
    : Cdn(std::move(cdn)),
      TemplateName(Dot::String("template", data, "")),
      Type(ParseEventType(Dot::String("type", data, ""))) {
    // A value of another kind, such as a number or a list, is dropped here, so the getters needn't
    // check what Data holds.
    if (const Value& found = Dot::Find("data", data); found.As<Table>()) Data = found;
}

std::string MOTDEntryData::GetDataString(std::string_view key, std::string_view otherwise) const {
    return Dot::String(key, Data, otherwise);
}
int32_t MOTDEntryData::GetDataInt(std::string_view key, int32_t otherwise) const {
    return Dot::Integer(key, Data, otherwise);
}
float MOTDEntryData::GetDataFloat(std::string_view key, float otherwise) const {
    return Dot::Single(key, Data, otherwise);
}
Value MOTDEntryData::GetDataObject(std::string_view key, const Value& otherwise) const {
    // A value that exists but isn't a table also gives the fallback.
    const Value& found = Dot::Find(key, Data);
    return found.As<Table>() ? found : otherwise;
}

DynamicEventEntryData::DynamicEventEntryData(std::string cdn, const Value& data)
    : MOTDEntryData(std::move(cdn), data), IsInMotd(Dot::Bool("isInMotd", data, false)) {}

DynamicEventData::DynamicEventData(const Value& data) : Entries(ReadEntries<DynamicEventEntryData>("events", data)) {}

// Returns copies in the server's order, so changing them doesn't affect Entries.
std::vector<DynamicEventEntryData> DynamicEventData::GetAllEntriesOfType(eEventType type) const {
    std::vector<DynamicEventEntryData> found;
    std::ranges::copy_if(Entries, std::back_inserter(found), [&](auto& entry) { return entry.Type == type; });
    return found;
}

MOTDData::MOTDData(const Value& data) : Entries(ReadEntries<MOTDEntryData>("motds", data)) {}

MOTDData::MOTDData(const DynamicEventData& events) {
    // Copies just the MOTDEntryData part of each entry; the flag has done its work in the filter.
    std::ranges::copy_if(events.Entries, std::back_inserter(Entries), &DynamicEventEntryData::IsInMotd);
}

DynamicEventStatusData::DynamicEventStatusData(const Value& data)
    : NumEvents(Dot::Integer("count", data, 0)), NumMOTDs(Dot::Integer("motdCount", data, 0)) {}

std::string DynamicEventStatusData::ToString() const {
    return Debug::Format("Events:{0} Motds:{1}", NumEvents, NumMOTDs);
}

}  // namespace QZ::Lumox
