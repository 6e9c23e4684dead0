/*
 * Turns the guide's node table into a sorted list and hands that list to whoever has set
 * setGuideNodes. A delivery of tables parses and sorts the nodes, while a switch of the language
 * only replaces their texts. Both end by passing on the whole list.
 */
#include "gamedata/templates/progress/GuideNodeTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::GuideNodeTemplateManager, &GuideNodeTemplateManager::InitGuideNode);
static const LanguageSwitch languageSwitch(TextReader::GuideNodeTemplateManager,
                                           &GuideNodeTemplateManager::SwitchLanguage);

static GuideNodeTemplate ParseGuideNode(const VQ::DataCache::GuideNodeInfo& row) {
    GuideNodeTemplate node{
        .step_id = row.StepId(),
        .next_id = row.NextId(),
        .fore_id = row.ForeId(),
        .step_type = row.StepType(),
        .roll_back_id = row.RollBackId(),
        .skip_to_id = row.SkipToId(),
        .condition_cmd = GetString(row.ConditionCmd()),
        .c_parameter = GetString(row.CParameter()),
        .c_receipt_type = GetString(row.CReceiptType()),
        .c_need_parameter = GetString(row.CNeedParameter()),
        .execute_cmd = GetString(row.ExecuteCmd()),
        .e_parameter = GetString(row.EParameter()),
        .e_fail_type = row.EFailType(),
    };
    // Only this command's parameter is a text for the player, so the table's value is replaced by
    // the localized one. Step 1 looks up "ID_Guide_GuideNodes_EParameter_1".
    if (node.execute_cmd == "Monolog") {
        node.e_parameter_langId = "ID_Guide_GuideNodes_EParameter_" + ToText(node.step_id);
        node.e_parameter = Localizer::GetString(node.e_parameter_langId);
    }
    return node;
}

GuideNodeTemplateManager& GuideNodeTemplateManager::Instance() {
    static Global<GuideNodeTemplateManager> manager;
    return *manager;
}

void GuideNodeTemplateManager::InitGuideNode(const VQ::DataCache::ConditionGuide& tables) {
    nodes.Read(tables.GuideNodes(), ParseGuideNode);
    // Has to come before the callback, whose receiver gets the nodes in this order: rows 3, 1, 2
    // are passed on as 1, 2, 3.
    nodes.Sort([](const auto& a, const auto& b) { return a.step_id < b.step_id; });
    setGuideNodes(GetNodes());
}

void GuideNodeTemplateManager::SwitchLanguage() {
    nodes.ChangeAll([](GuideNodeTemplate& node) {
        // Nodes without a text id hold plain arguments, such as a view's name, and must keep them.
        if (!node.e_parameter_langId.empty()) node.e_parameter = Localizer::GetString(node.e_parameter_langId);
    });
    setGuideNodes(GetNodes());
}

}  // namespace game
