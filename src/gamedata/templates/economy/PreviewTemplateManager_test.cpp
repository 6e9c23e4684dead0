/*
 * Checks that previews list their items and that unusable lists leave a preview empty instead of
 * missing.
 */
#include "gamedata/templates/economy/PreviewTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

class Previews : public SceneTest {
protected:
    // Returns a copy, as the pointer from GetPreview is gone after this line. The id must exist,
    // since null isn't checked.
    static auto GetItems(int id) { return PreviewTemplateManager::Instance().GetPreview(id)->items; }
};

TEST_F(Previews, ListItems) {
    DeliverTables();
    EXPECT_THAT(GetItems(100101), ElementsAre(FieldsAre(10011, "hero", 1), FieldsAre(1002, "gaminventory", 5)));
}

TEST_F(Previews, AreEmptyWhenTheirListMakesNoSense) {
    DeliverTables("Guide", R"({"preview": [
        {"id": 1}, {"id": 2, "data": "[]"}, {"id": 3, "data": "{\"d\": 5}"}, {"id": 4, "data": "[1.2.3]"},
        {"id": 5, "data": "[{}]"}]})");
    for (const int id : {1, 2, 3, 4}) EXPECT_THAT(GetItems(id), IsEmpty()) << id;
    EXPECT_THAT(GetItems(5), ElementsAre(FieldsAre(0, "", 1)));
    EXPECT_THAT(TakeErrors(), ElementsAre("Preview is illegal 3", "Preview is illegal 4"));
}

}  // namespace
}  // namespace game
