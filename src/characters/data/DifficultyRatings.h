#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

struct DifficultyRatingModel {
    DESCRIBE_RECORD(DifficultyRatingModel)
    std::string name;
    int value = 0;
};

/// The named ratings that spawners fill up to.
class DifficultyRatingComponent : public Component {
    DESCRIBE(DifficultyRatingComponent, Component)
public:
    std::vector<DifficultyRatingModel> difficultyRatings;

    /// The last rating with this name, or null. Adding or removing a rating invalidates the pointer.
    DifficultyRatingModel* GetRating(std::string_view difficultyName);
    void ForEachRating(const Delegate<void(DifficultyRatingModel&)>& action);
    void AddRating();
    void RemoveRating(const DifficultyRatingModel& difficulty);
};

/// The ratings of the template "DifficultyRatingCatalog"; there are none without it.
class DifficultyRatings {
public:
    DifficultyRatings();
    static DifficultyRatings& Instance();

    DifficultyRatingModel* GetModel(std::string_view name) { return catalog ? catalog->GetRating(name) : nullptr; }
    void ForEachModel(const Delegate<void(DifficultyRatingModel&)>& action) {
        if (catalog) catalog->ForEachRating(action);
    }
    void AddModel() { catalog->AddRating(); }
    void RemoveModel(const DifficultyRatingModel& model) { catalog->RemoveRating(model); }

private:
    Ref<DifficultyRatingComponent> catalog;
};

}  // namespace game
