#pragma once

#include "dungeon/services/CodeAPI.h"
#include "engine/base/Enum.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::Lumox {

ENUM(eEventType, News = 0, NewsSingle, NewsMultiple, NewsBulletList, NewsIconList, NewsSmallAd, Dungeon, PVEDungeonMod,
     OverworldDungeon)

/// One of the server's current events, and the template that shows it.
struct MOTDEntryData {
    MOTDEntryData() = default;
    MOTDEntryData(std::string cdn, const Value& data);

    /// The address below which the template finds its pictures.
    std::string Cdn;
    std::string TemplateName;
    eEventType Type = eEventType::News;
    /// A table or none.
    Value Data;

    // The key is a dotted path.
    std::string GetDataString(std::string_view key, std::string_view otherwise) const;
    int32_t GetDataInt(std::string_view key, int32_t otherwise) const;
    float GetDataFloat(std::string_view key, float otherwise) const;
    Value GetDataObject(std::string_view key, const Value& otherwise) const;
};

struct DynamicEventEntryData : MOTDEntryData {
    DynamicEventEntryData(std::string cdn, const Value& data);

    /// True if the event is also shown in the daily news.
    bool IsInMotd = false;
};

struct DynamicEventData {
    DynamicEventData() = default;
    explicit DynamicEventData(const Value& data);

    std::vector<DynamicEventEntryData> Entries;

    int32_t Count() const { return static_cast<int32_t>(Entries.size()); }
    std::vector<DynamicEventEntryData> GetAllEntriesOfType(eEventType type) const;
};

/// The daily news.
struct MOTDData {
    MOTDData() = default;
    explicit MOTDData(const Value& data);
    /// Takes the events that are also news.
    explicit MOTDData(const DynamicEventData& events);

    std::vector<MOTDEntryData> Entries;

    int32_t Count() const { return static_cast<int32_t>(Entries.size()); }
};

struct DynamicEventStatusData {
    DynamicEventStatusData() = default;
    explicit DynamicEventStatusData(const Value& data);

    int32_t NumEvents = 0;
    int32_t NumMOTDs = 0;

    std::string ToString() const;
};

/// Fetches the news: build a MOTDData from the result.
class CorvaneMOTDAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    void Json(const CodeHandler& callback) { PostForCode("/motd/json", {}, callback); }
};

}  // namespace QZ::Lumox
