/*
 * Turns rows of the figure tables into templates, in layers that build on one another. ParseFigure
 * reads the strings that the rows have in common, ParseAppearingFigure adds the two appearance
 * numbers, and ParseAnyEncounter adds the columns shared by stages and alliance dungeons. The
 * layers are templates over the row type, so a row fits as long as it has accessors of these
 * names. The exported functions start from the layer that suits their table and fill in the rest.
 */
#include "gamedata/templates/world/EncounterTemplates.h"

#include "gamedata/schema/Scene.h"
#include "gamedata/templates/tables/Rows.h"

namespace game {

template <class Row>
static SceneFigureTemplate ParseFigure(const Row& row) {
    return {
        .locator = GetString(row.Locator()),
        .combat_layout_name = GetString(row.CombatLayoutName()),
        .display_name = GetString(row.DisplayName()),
        .encounter_prefab = GetString(row.EncounterPrefab()),
        .script = GetString(row.Script()),
        .role = GetString(row.Role()),
    };
}

/// For all figures but ghosts, which are always there, the tables say whether and how they appear.
template <class Row>
static SceneFigureTemplate ParseAppearingFigure(const Row& row) {
    SceneFigureTemplate figure = ParseFigure(row);
    // ParseFigure leaves both numbers at their default of 1, which is what ghosts keep.
    figure.is_appearing = GetNumber(row.IsAppearing());
    figure.encounter_appearing_way = GetNumber(row.EncounterAppearingWay());
    return figure;
}

/// What the encounters of stages and of dungeons have.
template <class Row>
static EncounterTemplate ParseAnyEncounter(const Row& row) {
    EncounterTemplate encounter{ParseAppearingFigure(row)};
    encounter.encounter_name = GetString(row.EncounterName());
    encounter.campaign_name = GetString(row.CampaignName());
    encounter.victory_dialogue = row.VictoryDialogue();
    encounter.param1 = GetString(row.Param1());
    encounter.param2 = GetString(row.Param2());
    return encounter;
}

EncounterTemplate ParseEncounter(const VQ::DataCache::Encounter& row) {
    EncounterTemplate encounter = ParseAnyEncounter(row);
    // FlatBuffers gives null for a vector that the row lacks; the encounter then keeps its empty
    // drop list.
    if (!row.Drop()) return encounter;
    for (const auto* drop : *row.Drop())
        encounter.drop.push_back({GetString(drop->T()), GetString(drop->N()), drop->Q()});
    return encounter;
}

AllianceEncounterTemplate ParseAllianceEncounter(const VQ::DataCache::AllianceCampaignEncounters& row) {
    return ParseAnyEncounter(row);
}

MainLandEncounterTemplate ParseMainLandEncounter(const VQ::DataCache::MainlandEncounter& row) {
    MainLandEncounterTemplate encounter{ParseAppearingFigure(row)};
    encounter.mainland_name = GetString(row.MainlandName());
    encounter.func_id_1 = row.FuncId1();
    encounter.func_id_2 = row.FuncId2();
    encounter.func_id_3 = row.FuncId3();
    encounter.header_icon = GetString(row.HeadIcon());
    encounter.dialogue_id = row.DialogueId();
    return encounter;
}

MainlandsGhostTemplate ParseMainlandsGhost(const VQ::DataCache::MainlandsGhost& row) {
    // Filled by position: first the base, then mainland_name.
    return {ParseFigure(row), GetString(row.MainlandName())};
}

}  // namespace game
