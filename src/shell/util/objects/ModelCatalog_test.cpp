/*
 * Loads a catalog of fruits from a folder of test data and checks lookup by name and id, the
 * server data as JSON, and a folder that yields no models. FruitModel has just what the DataModel
 * concept asks for, plus a price that tells the models apart.
 */
#include "shell/util/objects/ModelCatalog.h"

#include "engine/assets/DataAsset.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

class FruitModel : public DataAsset {
    DESCRIBE(FruitModel, DataAsset)
public:
    std::string fruitName;
    int32_t id = 0;
    int32_t price = 0;

    const std::string& GetName() const override { return fruitName; }
    int32_t GetId() const { return id; }
    Table GetServerData() const { return {{"price", price}}; }
};
DESCRIBE_MEMBERS(FruitModel, fruitName, id, price)

class ModelCatalogTest : public SceneTest {};

TEST_F(ModelCatalogTest, HoldsTheModelsOfItsFolder) {
    AddAssetFolder(TESTDATA);
    const ModelCatalog<FruitModel> catalog("Fruits");
    ASSERT_EQ(catalog.GetAllModels().size(), 3);
    EXPECT_EQ(catalog.GetModel("Pear")->price, 3);
    EXPECT_EQ(catalog.GetModel(5)->price, 2) << "the first one";
    for (const std::string name : {"pear", "Stone", ""}) EXPECT_EQ(catalog.GetModel(name), nullptr) << name;
    EXPECT_EQ(catalog.GetModel(1), nullptr);
    // Three models give two entries: two share id 5, where GetModel returns the first (price 2)
    // and the server data keeps the last (price 9). The ids sort as numbers, so 5 precedes 12.
    EXPECT_EQ(catalog.GetJSONData(), R"({"5":{"price":9},"12":{"price":3}})");
    EXPECT_TRUE(ModelCatalog<FruitModel>("Nothing").GetAllModels().empty());
}

}  // namespace
}  // namespace game
