/*
 * Keeps the templates of campaigns, encounters, layouts, chapters and battle maps, and looks them
 * up for the rest of the game. InitFromDataCache fills them from the Scene entity's tables; until
 * it has run, lookups find nothing. Encounters and layouts are filed under a key joined from two
 * parts, which the getters must build in the same way. Chapters are grouped by type instead, and
 * battle maps are a plain list.
 */
#include "gamedata/templates/SceneTemplateManager.h"

#include "engine/base/Global.h"
#include "engine/base/Random.h"
#include "gamedata/schema/Scene.h"
#include "gamedata/templates/TableReader.h"

#include <algorithm>

namespace game {

using namespace QZ;

// Nothing uses this object by name: constructing it registers InitFromDataCache for the Scene
// tables, before any are delivered.
static const TableReader reader(Reader::SceneTemplateManager, &SceneTemplateManager::InitFromDataCache);

/// What stands in a scene is known by the names of both.
static std::string MakeKey(const std::string& scene, const std::string& locator) {
    // The separator keeps different pairs apart: without it, "a1" with "2" and "a" with "12" would
    // both become "a12".
    return scene + "|" + locator;
}
template <class Encounter>
static std::string KeyOfEncounter(const Encounter& encounter) {
    return MakeKey(encounter.campaign_name, encounter.locator);
}
// A layout has a row for each wave, so the wave is part of its key: wave 2 of "boss" is "boss|2".
static std::string KeyOfLayout(const LayoutTemplate& layout) {
    return MakeKey(layout.combat_layout_name, ToText(layout.wave));
}

static InteractTemplate ParseInteract(const VQ::DataCache::Interact& row) {
    return {.interact_Name = GetString(row.InteractName())};
}

static CombatMapTemplate ParseCombatMap(const VQ::DataCache::CombatMap& row) {
    return {.name = GetString(row.Name())};
}

SceneTemplateManager& SceneTemplateManager::Instance() {
    static Global<SceneTemplateManager> manager;
    return *manager;
}

void SceneTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionScene& tables) {
    campaigns.Read(tables.Campaigns(), ParseCampaign, &CampaignTemplate::campaign_name, "InitCampaignTbl: {0} exists");
    allianceCampaigns.Read(tables.AllianceCampaigns(), ParseAllianceCampaign, &AllianceCampaignTemplate::campaign_name,
                           "InitAllianceCampaignTbl: {0} exists");
    encounters.Read(tables.Encounters(), ParseEncounter, KeyOfEncounter<EncounterTemplate>,
                    "InitEncounterTbl: {0} exists");
    allianceEncounters.Read(tables.AllianceCampaignEncounters(), ParseAllianceEncounter,
                            KeyOfEncounter<AllianceEncounterTemplate>, "InitAllianceEncounterTbl: {0} exists");
    layouts.Read(tables.CombatLayout(), ParseLayout, KeyOfLayout, "InitLayoutTbl: {0} exists");
    interacts.Read(tables.Interact(), ParseInteract, &InteractTemplate::interact_Name, "InitInteractTbl: {0} exists");
    InitChapters(tables);
    // Battle maps are only picked at random, so they need no key.
    combatMaps.Read(tables.CombatMap(), ParseCombatMap);
}

// Groups the chapters by type, in the order in which the types first appear. Rows of types 1, 2
// and 1 make two groups, the first with two chapters.
void SceneTemplateManager::InitChapters(const VQ::DataCache::ConditionScene& tables) {
    // The groups are built by adding to them, so chapters from an earlier delivery must go first.
    chapterTypes.clear();
    for (const auto& chapter : ReadRows(tables.Chapters(), ParseChapter)) {
        auto type = std::ranges::find(chapterTypes, chapter->type, &ChaptersOfType::type);
        // Inserting may move the groups in memory, so the iterator is replaced with the one that
        // insert gives back.
        if (type == chapterTypes.end()) type = chapterTypes.insert(type, {.type = chapter->type});
        // Names are compared only within a type, so two types may each have a chapter of the same
        // name.
        type->chapters.Set(chapter->name, chapter, "InitChapterTbl: {0} exists");
    }
}

std::shared_ptr<const CampaignTemplate> SceneTemplateManager::GetCampaign(const std::string& name) const {
    return campaigns.Get(name, "GetCampaign: campaign not found, name  = {0}");
}

// Searches type by type. If several types have the name, the one that came first in the table
// wins.
std::shared_ptr<const ChapterTemplate> SceneTemplateManager::GetChapter(const TemplateId& name) const {
    for (const auto& [type, chapters] : chapterTypes) {
        if (auto chapter = chapters.Find(name)) return chapter;
    }
    Debug::LogWarning("GetChapter: chapter not found, name = {0}", name);
    return nullptr;
}

// A type without chapters gives an empty list, and nothing is logged.
std::vector<std::shared_ptr<const ChapterTemplate>> SceneTemplateManager::GetChapters(int32_t type) const {
    const auto found = std::ranges::find(chapterTypes, type, &ChaptersOfType::type);
    if (found == chapterTypes.end()) return {};
    return found->chapters.FindAll([](const auto&) { return true; });
}

std::vector<std::shared_ptr<const CampaignTemplate>> SceneTemplateManager::GetChapterCampaigns(
    const TemplateId& chapter) const {
    // Campaigns aren't indexed by chapter, so this goes through all of them. The chapter is
    // compared as a number, which is why the id's Number is taken.
    auto found = campaigns.FindAll([&](const auto& campaign) { return campaign.chapter == chapter.Number(); });
    if (found.empty()) Debug::LogError("GetChapterCampaigns: chapter contains nothing, name = {0}", chapter);
    return found;
}

std::shared_ptr<const AllianceCampaignTemplate> SceneTemplateManager::GetAllianceCampaign(
    const std::string& name) const {
    return allianceCampaigns.Get(name, "GetAllianceCampaign: campaign not found, id  = {0}");
}

std::shared_ptr<const EncounterTemplate> SceneTemplateManager::GetEncounter(const std::string& campaign,
                                                                            const std::string& locator) const {
    return encounters.Get(MakeKey(campaign, locator), "GetEncounter: encounter not found, key = {0}");
}

std::shared_ptr<const AllianceEncounterTemplate> SceneTemplateManager::GetAllianceEncounter(
    const std::string& campaign, const std::string& locator) const {
    return allianceEncounters.Get(MakeKey(campaign, locator), "GetAllianceEncounter: encounter not found, key = {0}");
}

std::shared_ptr<const InteractTemplate> SceneTemplateManager::GetInteract(const std::string& name) const {
    return interacts.Get(name, "GetInteract: interact not found, name = {0}");
}

// The wave must be turned into text just as KeyOfLayout does it, or the key won't match.
std::shared_ptr<const LayoutTemplate> SceneTemplateManager::GetLayout(const std::string& name, int32_t wave) const {
    return layouts.Get(MakeKey(name, ToText(wave)), "GetLayout: layout not found, key = {0}");
}

// The name is only half of a layout's key, so all layouts are searched. For "boss" this finds
// "boss|1" and "boss|2" alike, and an empty list if there are none.
std::vector<std::shared_ptr<const LayoutTemplate>> SceneTemplateManager::GetLayoutsByName(
    const std::string& name) const {
    return layouts.FindAll([&](const auto& layout) { return layout.combat_layout_name == name; });
}

std::shared_ptr<const CombatMapTemplate> SceneTemplateManager::GetRandomCombatMap() const {
    // Without maps there is no valid index to draw, so the caller gets null and must check for it.
    if (combatMaps.Size() == 0) return nullptr;
    // This relies on Range leaving out its upper bound: with 3 maps the index has to be 0, 1 or 2.
    return combatMaps.begin()[GetRandom().Range(0, static_cast<int>(combatMaps.Size()))];
}

}  // namespace game
