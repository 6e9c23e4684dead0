#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "gamedata/templates/TemplateList.h"

#include <cstdint>
#include <string>

namespace VQ::DataCache {
struct ConditionGuide;
}

namespace game {

/// Waits for a condition and then does something.
struct GuideNodeTemplate {
    int32_t step_id = 0;
    int32_t next_id = 0;
    /// 0 for a first one.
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
    /// What it is depends on the command. A "Monolog" has a text and its place: "Hello!,x,y,width".
    std::string e_parameter;
    int32_t e_fail_type = 0;
    /// The text's id when e_parameter is in the player's language, else empty.
    std::string e_parameter_langId;
};

/// Gets the nodes of the guide ready for whoever runs it.
class GuideNodeTemplateManager {
public:
    static GuideNodeTemplateManager& Instance();

    void InitGuideNode(const VQ::DataCache::ConditionGuide& tables);
    void SwitchLanguage();

    /// By ascending step ids, of which there may be several.
    const Templates<GuideNodeTemplate>& GetNodes() const { return nodes.GetAll(); }
    /// Has them whenever they are new, or in another language.
    Delegate<void(const Templates<GuideNodeTemplate>&)> setGuideNodes;

private:
    TemplateList<GuideNodeTemplate> nodes;
};

}  // namespace game
