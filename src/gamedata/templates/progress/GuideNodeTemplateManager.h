#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "gamedata/templates/tables/TemplateList.h"

#include <cstdint>
#include <string>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

/// A node of the guide: waits for a condition, then runs a command.
struct GuideNodeTemplate {
    int32_t step_id = 0;
    int32_t next_id = 0;
    /// The node before this one; 0 for a first node.
    int32_t fore_id = 0;
    int32_t step_type = 0;
    int32_t roll_back_id = 0;
    int32_t skip_to_id = 0;
    std::string condition_cmd;
    std::string c_parameter;
    /// "=", ">" or "<": how the answer compares with c_need_parameter.
    std::string c_receipt_type;
    std::string c_need_parameter;
    std::string execute_cmd;
    /// The command's parameter. That of a "Monolog" is a text with its place: "Hello!,x,y,width".
    std::string e_parameter;
    int32_t e_fail_type = 0;
    /// The text's id when e_parameter is in the player's language, else empty.
    std::string e_parameter_langId;
};

/// Reads the nodes for GuideNodeManager, which runs them.
class GuideNodeTemplateManager {
public:
    static GuideNodeTemplateManager& Instance();

    void InitGuideNode(const VQ::DataCache::ConditionGuide& tables);
    void SwitchLanguage();

    /// By ascending step ids, of which there may be several.
    const Templates<GuideNodeTemplate>& GetNodes() const { return nodes.GetAll(); }
    /// Is called with all nodes after each delivery and each switch of the language.
    Delegate<void(const Templates<GuideNodeTemplate>&)> setGuideNodes;

private:
    TemplateList<GuideNodeTemplate> nodes;
};

}  // namespace game
