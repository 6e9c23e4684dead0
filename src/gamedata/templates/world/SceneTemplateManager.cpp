/*
 * Loads the scene tables into indexes in memory and answers lookups from them. InitFromDataCache
 * has to run first; it passes each table through its row parser and stores the templates by name,
 * id, level or a joined key. Figures and layouts use joined keys, and the lookups build them with
 * the same MakeKey as the loading does. The static functions work on the one Instance: they choose
 * a table by the role or the scene's type, and some of them also unpack text that the parsers left
 * raw.
 */
#include "gamedata/templates/world/SceneTemplateManager.h"

#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Scene.h"
#include "gamedata/templates/tables/ParseVector.h"
#include "gamedata/templates/tables/TableReader.h"

#include <algorithm>

namespace game {

using namespace QZ;

// Constructing this object ties InitFromDataCache to its reader id. It has to stay, although no
// other code here refers to it.
static const TableReader reader(Reader::SceneTemplateManager, &SceneTemplateManager::InitFromDataCache);

/// The key of a figure: locators are unique only within a scene.
static std::string MakeKey(const std::string& scene, const std::string& locator) {
    // The separator keeps different pairs apart: without it, "a" with "bc" and "ab" with "c" would
    // both give "abc".
    return scene + "|" + locator;
}
// Serves stages and alliance dungeons, whose encounters are the same type. They are kept in
// separate indexes, so equal keys in the two don't clash.
static std::string KeyOfEncounter(const EncounterTemplate& encounter) {
    return MakeKey(encounter.campaign_name, encounter.locator);
}
// A template because NPCs and ghosts each declare their own mainland_name; their common base has
// none.
template <class Encounter>
static std::string KeyInLand(const Encounter& encounter) {
    return MakeKey(encounter.mainland_name, encounter.locator);
}
// A layout has one row per wave, so the wave is part of the key: wave 2 of "cave" is "cave|2".
// GetLayout has to put its key together in the same way.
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
    // Made on the first call, so code that runs during static initialisation can already use it.
    static Global<SceneTemplateManager> manager;
    return *manager;
}

void SceneTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionScene& tables) {
    // Each Read gets the table, the row parser, the key as a member or a function, and the message
    // for a key that occurs twice.
    campaigns.Read(tables.Campaigns(), ParseCampaign, &CampaignTemplate::campaign_name, "InitCampaignTbl: {0} exists");
    allianceCampaigns.Read(tables.AllianceCampaigns(), ParseAllianceCampaign, &AllianceCampaignTemplate::campaign_name,
                           "InitAllianceCampaignTbl: {0} exists");
    encounters.Read(tables.Encounters(), ParseEncounter, KeyOfEncounter, "InitEncounterTbl: {0} exists");
    allianceEncounters.Read(tables.AllianceCampaignEncounters(), ParseAllianceEncounter, KeyOfEncounter,
                            "InitAllianceEncounterTbl: {0} exists");
    layouts.Read(tables.CombatLayout(), ParseLayout, KeyOfLayout, "InitLayoutTbl: {0} exists");
    interacts.Read(tables.Interact(), ParseInteract, &InteractTemplate::interact_Name, "InitInteractTbl: {0} exists");
    // Chapters need a function of their own because they are grouped by type before they are
    // indexed by name.
    InitChapters(tables);
    // Combat maps have no key, since they are picked by position in GetRandomCombatMap.
    combatMaps.Read(tables.CombatMap(), ParseCombatMap);

    mainLands.Read(tables.Mainlands(), ParseMainLand, &MainLandTemplate::mainland_name, "InitMainLandTbl: {0} exists");
    mainLandEncounters.Read(tables.MainlandsEncounters(), ParseMainLandEncounter, KeyInLand<MainLandEncounterTemplate>,
                            "InitMainLandEncounterTbl: {0} exists");
    ghosts.Read(tables.MainlandsGhost(), ParseMainlandsGhost, KeyInLand<MainlandsGhostTemplate>,
                "InitMainlandsGhostTbl: {0} exists");

    orvikLands.Read(tables.OrvikMainLand(), ParseOrvikMainLand, &OrvikMainLandTemplate::Id,
                    "InitOrvikMainLandTpl: {0} exists");
    orvikChapters.Read(tables.OrvikMainChapter(), ParseOrvikMainChapter, &OrvikMainChapterTemplate::Id,
                       "InitOrvikMainChapterTpl: {0} exists");
    orvikCampaigns.Read(tables.OrvikMainCampaigns(), ParseOrvikMainCampaigns, &OrvikMainCampaignsTemplate::Id,
                        "InitOrvikMainCampaignsTpl: {0} exists");
    orvikChallenges.Read(tables.OrvikChallengeChapter(), ParseOrvikChallengeChapters, &OrvikChallengeChapter::Level,
                         "InitOrvikChallemgeChapterTpl: {0} exists");
}

void SceneTemplateManager::InitChapters(const VQ::DataCache::ConditionScene& tables) {
    // Without this, a second load would add its chapters to the groups of the first.
    chapterTypes.clear();
    for (const auto& chapter : ReadRows(tables.Chapters(), ParseChapter)) {
        // A group is made when its type first occurs, which keeps the types in table order.
        // Chapters of the types 2, 1, 2 give the group 2 with the first and third chapter, then
        // the group 1 with the second.
        auto type = std::ranges::find(chapterTypes, chapter->type, &ChaptersOfType::type);
        // Growing the vector invalidates the old iterator, so it is replaced by the one that
        // insert returns for the new group.
        if (type == chapterTypes.end()) type = chapterTypes.insert(type, {.type = chapter->type});
        // The name has to be unique only within its group, so the message means a repeat in the
        // same type.
        type->chapters.Set(chapter->name, chapter, "InitChapterTbl: {0} exists");
    }
}

std::shared_ptr<const CampaignTemplate> SceneTemplateManager::GetCampaign(const std::string& name) const {
    return campaigns.Get(name, "GetCampaign: campaign not found, name  = {0}");
}

std::shared_ptr<const ChapterTemplate> SceneTemplateManager::GetChapter(const TemplateId& name) const {
    // The name comes without a type, so the groups are searched in turn. If two types have a
    // chapter of this name, the type that comes first in the table wins. Find is silent, and the
    // warning waits until the last group has failed.
    for (const auto& [type, chapters] : chapterTypes) {
        if (auto chapter = chapters.Find(name)) return chapter;
    }
    Debug::LogWarning("GetChapter: chapter not found, name = {0}", name);
    return nullptr;
}

Templates<ChapterTemplate> SceneTemplateManager::GetChapters(int32_t type) const {
    const auto found = std::ranges::find(chapterTypes, type, &ChaptersOfType::type);
    // An unknown type gives an empty list and logs nothing.
    if (found == chapterTypes.end()) return {};
    return found->chapters.GetAll();
}

Templates<CampaignTemplate> SceneTemplateManager::GetChapterCampaigns(const TemplateId& chapter) const {
    // Campaigns are indexed by their own name, so finding those of a chapter means going through
    // all of them. They refer to their chapter by number.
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
    // The warning shows the joined key, such as "forest|box_1", rather than the two names.
    return encounters.Get(MakeKey(campaign, locator), "GetEncounter: encounter not found, key = {0}");
}

std::shared_ptr<const AllianceEncounterTemplate> SceneTemplateManager::GetAllianceEncounter(
    const std::string& campaign, const std::string& locator) const {
    return allianceEncounters.Get(MakeKey(campaign, locator), "GetAllianceEncounter: encounter not found, key = {0}");
}

std::shared_ptr<const InteractTemplate> SceneTemplateManager::GetInteract(const std::string& name) const {
    return interacts.Get(name, "GetInteract: interact not found, name = {0}");
}

std::shared_ptr<const LayoutTemplate> SceneTemplateManager::GetLayout(const std::string& name, int32_t wave) const {
    return layouts.Get(MakeKey(name, ToText(wave)), "GetLayout: layout not found, key = {0}");
}

Templates<LayoutTemplate> SceneTemplateManager::GetLayoutsByName(const std::string& name) const {
    // The index can't be asked for a name alone, because its keys also contain the wave; hence the
    // scan.
    return layouts.FindAll([&](const auto& layout) { return layout.combat_layout_name == name; });
}

std::shared_ptr<const CombatMapTemplate> SceneTemplateManager::GetRandomCombatMap() const {
    const auto& maps = combatMaps.GetAll();
    // The size is passed as the upper bound, so the indexing relies on Range leaving that bound
    // out: with 3 maps the index must be 0, 1 or 2. An empty list is handled first, as it has no
    // valid index.
    return maps.empty() ? nullptr : maps[GetRandom().Range(0, static_cast<int>(maps.size()))];
}

std::shared_ptr<const MainLandTemplate> SceneTemplateManager::GetMainLand(const std::string& name) const {
    return mainLands.Get(name, "GetMainLand: mainland not found, name = {0}");
}

std::shared_ptr<const MainLandEncounterTemplate> SceneTemplateManager::GetMainLandEncounter(
    const std::string& land, const std::string& locator) const {
    return mainLandEncounters.Get(MakeKey(land, locator),
                                  "GetMainLandEncounter: mainland encounter not found, key = {0}");
}

std::shared_ptr<const MainlandsGhostTemplate> SceneTemplateManager::GetMainLandsGhost(
    const std::string& land, const std::string& locator) const {
    return ghosts.Get(MakeKey(land, locator), "GetMainLandsGhost: mainland ghost not found, key = {0}");
}

// A static shortcut to GetMainLandEncounter for callers that don't hold the manager.
std::shared_ptr<const MainLandEncounterTemplate> SceneTemplateManager::GetMainLandsNPCData(const std::string& scene,
                                                                                           const std::string& npc) {
    return Instance().GetMainLandEncounter(scene, npc);
}

std::shared_ptr<const SceneFigureTemplate> SceneTemplateManager::GetFigure(const std::string& scene,
                                                                           const std::string& role,
                                                                           const std::string& npc) {
    const auto& scenes = Instance();
    // The role also decides what the scene's name means: a campaign for "c_" roles, an alliance
    // campaign for "a_" roles, and a land for ghosts and for any role not listed here.
    if (role == "c_enemy" || role == "c_box") return scenes.GetEncounter(scene, npc);
    if (role == "a_enemy" || role == "a_boss") return scenes.GetAllianceEncounter(scene, npc);
    // Cuts off the number of the copy but keeps the underscore, since the table's locators end in
    // it: "Ice_Wolf_12" becomes "Ice_Wolf_". The search goes from the end, so earlier underscores
    // do no harm. Without any underscore, npos + 1 wraps to 0 and the locator is empty.
    if (role == "ghost") return scenes.GetMainLandsGhost(scene, npc.substr(0, npc.rfind('_') + 1));
    return scenes.GetMainLandEncounter(scene, npc);
}

std::string SceneTemplateManager::GetNPCModel(const std::string& scene, const std::string& role,
                                              const std::string& npc) {
    const auto figure = GetFigure(scene, role, npc);
    // The lookup in GetFigure has already logged a missing figure, so nothing is logged here.
    return figure ? figure->encounter_prefab : "";
}

std::string SceneTemplateManager::GetNPCName(const std::string& scene, const std::string& role,
                                             const std::string& npc) {
    const auto figure = GetFigure(scene, role, npc);
    return figure ? figure->display_name : "";
}

std::string SceneTemplateManager::GetSceneTriggerDialgue(const std::string& scene, std::string_view type) {
    // Generic because lands and alliance campaigns are unrelated types that both have
    // trigger_dialogue. It returns a copy, so the text doesn't depend on the template staying
    // alive.
    const auto triggerOf = [](const auto& found) { return found ? found->trigger_dialogue : std::string(); };
    if (type == "mainlands") return triggerOf(Instance().GetMainLand(scene));
    // "campaigns" stands for the dungeons of alliances here, not for the stages that GetCampaign
    // finds.
    if (type == "campaigns") return triggerOf(Instance().GetAllianceCampaign(scene));
    return "";
}

/// Reads "locator:land:(x,y,z)".
static std::optional<TransferTriggerEntry> ParseTransferPoint(const std::string& text) {
    // "gate:north:(1,2,3)" gives a portal at the locator "gate" that leads to the land "north" and
    // sets the player down at 1, 2, 3.
    const auto parts = Split(text, ':');
    if (parts.size() < 3) return std::nullopt;
    const auto place = ParseVector<3>(parts[2]);
    if (!place) return std::nullopt;
    // The inner braces fill the base with the locator. The particle is left out and stays null.
    return TransferTriggerEntry{{parts[0]}, parts[1], *place};
}

std::vector<TransferTriggerEntry> SceneTemplateManager::GetSceneTransferPoints(const std::string& scene,
                                                                               std::string_view type) {
    // For other types the lookup is skipped altogether, so no warning about a missing land
    // appears.
    const auto land = type == "mainlands" ? Instance().GetMainLand(scene) : nullptr;
    // An empty text just means that the land has no portals, so nothing is logged.
    if (!land || land->transfer_points.empty()) return {};
    std::vector<TransferTriggerEntry> points;
    for (const std::string& part : Split(land->transfer_points, ';')) {
        // Each portal stands for itself, so a malformed one doesn't cost the scene its others. The
        // log names the scene and not the part.
        if (auto point = ParseTransferPoint(part)) points.push_back(*std::move(point));
        else Debug::LogError("Transfer Trigger Format Error for {0}", scene);
    }
    return points;
}

// A land whose row was malformed was left out when loading, so its id is reported as not found
// here too.
std::shared_ptr<const OrvikMainLandTemplate> SceneTemplateManager::GetOrvikMainLandTplById(
    const std::string& id) const {
    return orvikLands.Get(id, "GetOrvikMainLandTplById: not found, key = {0}");
}

std::shared_ptr<const OrvikMainChapterTemplate> SceneTemplateManager::GetOrvikMainChatpterTplById(
    const std::string& id) const {
    return orvikChapters.Get(id, "GetOrvikMainChatpterTplById: not found, key = {0}");
}

std::shared_ptr<const OrvikMainCampaignsTemplate> SceneTemplateManager::GetOrvikMainCampaignTplById(
    const std::string& id) const {
    return orvikCampaigns.Get(id, "GetOrvikMainCampaignTplById: not found, key = {0}");
}

// The key is the level itself, not a position in the table. A level whose row was malformed gives
// null just like one that the table doesn't have.
std::shared_ptr<const OrvikChallengeChapter> SceneTemplateManager::GetOrvikChallengeChapterById(int32_t level) const {
    return orvikChallenges.Find(level);
}

}  // namespace game
