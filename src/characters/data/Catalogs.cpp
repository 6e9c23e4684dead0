/*
 * Holds one shared instance of each catalog, reached through its Instance method. The trigger
 * catalog also loads its graphs and finds them by name.
 */
#include "characters/data/Catalogs.h"

#include "engine/base/Global.h"
#include "engine/graph/Graph.h"

namespace game {

static Global<ClassCatalog> classes;
static Global<CharacterCatalog> characters;
static Global<AutoAttackCatalog> autoAttacks;
static Global<AITriggerCatalog> triggers;

ClassCatalog& ClassCatalog::Instance() {
    return *classes;
}

CharacterCatalog& CharacterCatalog::Instance() {
    return *characters;
}

AutoAttackCatalog& AutoAttackCatalog::Instance() {
    return *autoAttacks;
}

AITriggerCatalog& AITriggerCatalog::Instance() {
    return *triggers;
}

AITriggerCatalog::AITriggerCatalog() {
    // The references in the list keep the graphs loaded as long as the catalog exists.
    for (Graph* graph : QZ::Assets::LoadAll<Graph>("AI/Triggers/")) aiTriggers.emplace_back(graph);
}

Graph* AITriggerCatalog::GetTrigger(std::string_view name) const {
    for (const Ref<Graph>& graph : aiTriggers) {
        // A linear search by exact name, which skips null entries.
        if (graph && graph->GetName() == name) return graph.Get();
    }
    return nullptr;
}

}  // namespace game
