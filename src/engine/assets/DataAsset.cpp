/*
 * Turns ".data.json" files into objects in two steps: the reader parses the file and creates an
 * object of the class it names, then OnLoaded fills the fields from the table left in file.data.
 */
#include "engine/assets/DataAsset.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/DataFile.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(DataAsset)

static const AssetReader dataFiles({".data.json"}, [](AssetFile& file) -> std::unique_ptr<DataAsset> {
    const auto data = ParseDataFile(file.path, file.bytes);
    // ParseDataFile has already logged the reason.
    if (!data) return nullptr;
    file.data = *data;
    const std::string name = (*data)["@class"].ToText();
    if (name.empty()) return file.Refuse("it doesn't say with \"@class\" which kind of data it is");
    const Class* type = Class::Find(name);
    // Is must hold for the cast below, and create is null for classes that can't be made by name.
    if (!type || !type->create || !type->Is(DataAsset::StaticClass()))
        return file.Refuse("there is no data class \"" + name + "\"");
    return std::unique_ptr<DataAsset>(static_cast<DataAsset*>(type->create()));
});

void DataAsset::OnLoaded(AssetFile& file) {
    TemplateBuilder builder(file.path, &file.source);
    builder.Fill(*this, file.data);
    builder.Finish();
}

}  // namespace engine
