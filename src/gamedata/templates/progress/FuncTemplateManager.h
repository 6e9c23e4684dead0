#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "gamedata/templates/tables/TemplateIndex.h"

#include <cstdint>
#include <string>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

/// A function of the game, such as the arena, that opens at a certain level.
struct FuncTemplate {
    int32_t id = 0;
    /// The view that it opens, or a name for one.
    std::string ui_model;
    std::string display_name;
    /// The level as a text; empty for any.
    std::string condition;
    std::string parameter;

    /// 0 when the condition is no number.
    int32_t NeedLevel() const;
    /// True if the player's level opens it. A condition that is no number never does.
    bool IsConditionOK() const;
};

/// The callback with which OpenFunc opens screens, set by GlobalMenuManager.
struct FuncHooks {
    /// Opens a view by its name, with a parameter or none.
    Delegate<void(const std::string&, const Value&)> openView;
};

/// The game's functions (views and activities), and from which level on players can use them.
class FuncTemplateManager {
public:
    static FuncTemplateManager& Instance();
    static FuncHooks& GetHooks();

    void InitFromDataCache(const VQ::DataCache::ConditionGuide& tables);

    /// Null, with a warning, when there is none.
    std::shared_ptr<const FuncTemplate> GetFunc(int32_t id) const;
    const TemplateIndex<int32_t, FuncTemplate>& FuncTbl() const { return functions; }

    /// Opens the function's view, or shows a message about what is missing.
    static void OpenFunc(int32_t id, const Value& parameter = {});

private:
    TemplateIndex<int32_t, FuncTemplate> functions;
};

}  // namespace game
