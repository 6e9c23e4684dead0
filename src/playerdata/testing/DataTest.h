#pragma once

#include "content/texts/Localizer.h"
#include "core/Names.h"
#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"
#include "playerdata/widgets/DataLookup.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// A test with widgets that are bound to the player's data.
class DataTest : public SceneTest {
protected:
    DataTest() {
        QZ::Localizer::LoadStringsInternal(
            "ID_SWORD,Sword\nID_GOT,Got {0} x {1}\nID_LEVEL,Level {0}\nID_TASK_COMMIT,Hand in");
    }

    /// Merges JSON as if the server had sent it.
    void Merge(std::string_view json) { data.CacheData(*QZ::JSON::Parse(json).As<Table>()); }
    std::string Read(std::string_view path) const {
        Value found;
        return data.SearchDataByID(path, found) ? QZ::JSON::Stringify(found).value() : "missing";
    }

    /// Creates a widget with these fields, as a template would, on an object of its own.
    template <std::derived_from<Component> T>
    static T& Add(const std::vector<std::string>& dataIDList, const Table& fields = {}) {
        SceneObject& object = SceneObject::Create("widget");
        return AddTo<T>(object, dataIDList, fields);
    }
    template <std::derived_from<Component> T>
    static T& AddTo(SceneObject& object, const std::vector<std::string>& dataIDList, const Table& fields = {}) {
        object.SetActive(false);
        T& widget = object.Add<T>();
        if constexpr (std::derived_from<T, DataLookup>) widget.dataIDList = dataIDList;
        for (const auto& [name, value] : fields) EXPECT_TRUE(SetField(widget, name, value)) << name;
        object.SetActive(true);
        RunFrames(1);
        return widget;
    }

    DataLookupsCache& data = DataLookupsCache::Instance();
};

}  // namespace game
