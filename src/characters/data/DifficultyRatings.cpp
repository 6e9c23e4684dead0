/*
 * Looks up and edits a list of named difficulty ratings, and shares one instance that works on the
 * list of a loaded template.
 */
#include "characters/data/DifficultyRatings.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DifficultyRatingModel, name, value)
DESCRIBE_MEMBERS(DifficultyRatingComponent, difficultyRatings)

static Global<DifficultyRatings> ratings;

DifficultyRatingModel* DifficultyRatingComponent::GetRating(std::string_view difficultyName) {
    // The search runs from the back, so of two ratings with the same name the later one wins.
    const auto found = std::ranges::find(difficultyRatings.rbegin(), difficultyRatings.rend(), difficultyName,
                                         &DifficultyRatingModel::name);
    return found == difficultyRatings.rend() ? nullptr : &*found;
}

void DifficultyRatingComponent::ForEachRating(const Delegate<void(DifficultyRatingModel&)>& action) {
    for (DifficultyRatingModel& rating : difficultyRatings) action(rating);
}

void DifficultyRatingComponent::AddRating() {
    // The number is the size before the insertion: an empty list gets "Difficulty0", a list of two
    // "Difficulty2".
    difficultyRatings.push_back({.name = "Difficulty" + std::to_string(difficultyRatings.size())});
}

void DifficultyRatingComponent::RemoveRating(const DifficultyRatingModel& difficulty) {
    // Elements are compared by address, so the argument must refer to an element of this list; an
    // equal copy removes nothing.
    const auto found =
        std::ranges::find_if(difficultyRatings, [&](const auto& rating) { return &rating == &difficulty; });
    if (found != difficultyRatings.end()) difficultyRatings.erase(found);
}

DifficultyRatings::DifficultyRatings() {
    if (const auto* object = LoadAsset<SceneObject>("DifficultyRatingCatalog"))
        catalog = object->Get<DifficultyRatingComponent>();
}

DifficultyRatings& DifficultyRatings::Instance() {
    return *ratings;
}

}  // namespace game
