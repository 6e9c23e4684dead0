/*
 * Follows guide nodes from a delivery through a switch of the language, and checks the order and
 * the parameters that the callback receives.
 */
#include "gamedata/templates/progress/GuideNodeTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;

class GuideNodes : public SceneTest {};

TEST_F(GuideNodes, SayTheirMonologsInThePlayersLanguage) {
    std::vector<std::string> parameters;
    // Clears the list first, so it holds the nodes of the latest call alone.
    GuideNodeTemplateManager::Instance().setGuideNodes = [&](const auto& nodes) {
        parameters.clear();
        for (const auto& node : nodes) parameters.push_back(node->e_parameter);
    };
    QZ::Localizer::LoadStringsInternal("ID_Guide_GuideNodes_EParameter_1,Hello");
    // The rows are out of order on purpose, and the text "unused" must give way to the localized
    // one.
    DeliverTables("Guide", R"({"guideNodes": [
        {"step_id": 3, "execute_cmd": "OpenView", "e_parameter": "Shop"},
        {"step_id": 1, "execute_cmd": "Monolog", "e_parameter": "unused"},
        {"step_id": 2, "execute_cmd": "OpenView", "e_parameter": "Bag"}]})");
    EXPECT_THAT(parameters, ElementsAre("Hello", "Bag", "Shop"));

    // Loaded before the switch, because SwitchLanguage looks the texts up at once.
    QZ::Localizer::LoadStringsInternal("ID_Guide_GuideNodes_EParameter_1,Hallo");
    ClientDataUtil::OnSwitchLanguage();
    EXPECT_THAT(parameters, ElementsAre("Hallo", "Bag", "Shop"));
}

}  // namespace
}  // namespace game
