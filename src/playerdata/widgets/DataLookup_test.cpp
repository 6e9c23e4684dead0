/*
 * Checks the order and content of the calls that a DataLookup receives, with a subclass that
 * records them as text. Start creates and starts a recorder, the tests change the cache or the
 * bindings, and Take returns what has been recorded since the last Take.
 */
#include "playerdata/widgets/DataLookup.h"

#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Records its calls, as "res.gold=5".
class Recorder : public DataLookup {
    DESCRIBE(Recorder, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override {
        told.push_back(dataID + "=" + value.ToText());
    }
    std::vector<std::string> Take() { return std::exchange(told, {}); }

private:
    std::vector<std::string> told;
};
DESCRIBE_MEMBERS(Recorder)

class DataLookupTest : public SceneTest {
protected:
    Recorder& Start(std::vector<std::string> dataIDList) {
        auto& recorder = SceneObject::Create("recorder").Add<Recorder>();
        // The list must be filled before the frame runs, because OnStarted registers the paths in
        // it.
        recorder.dataIDList = std::move(dataIDList);
        RunFrames(1);
        return recorder;
    }

    DataLookupsCache& data = DataLookupsCache::Instance();
};

TEST_F(DataLookupTest, ShowsThePathsOfItsTemplate) {
    data.CacheData({{"b", 1}, {"c", 2}});
    Recorder& recorder = Start({"b", "", "c"});
    EXPECT_THAT(recorder.Take(), ElementsAre("b=1", "c=2"));
    data.CacheData("c", 3);
    EXPECT_THAT(recorder.Take(), ElementsAre("c=3"));
    // Without paths there is one call with an empty path and null, recorded as "=".
    EXPECT_THAT(Start({}).Take(), ElementsAre("="));
}

TEST_F(DataLookupTest, CatchesUpWithWhatItMissed) {
    Recorder& recorder = Start({"a", "b"});
    data.CacheData({{"a", 1}, {"b", 1}});
    recorder.Take();

    recorder.GetSceneObject().SetActive(false);
    data.CacheData("a", 2);
    EXPECT_THAT(recorder.Take(), IsEmpty());
    recorder.GetSceneObject().SetActive(true);
    // Only "a" has changed, but activation shows all paths again in the order of the list.
    EXPECT_THAT(recorder.Take(), ElementsAre("a=2", "b=1"));

    recorder.SetAllowLookupUpdate(false);
    data.CacheData("a", 3);
    EXPECT_THAT(recorder.Take(), IsEmpty());
    recorder.SetAllowLookupUpdate(true);
    EXPECT_THAT(recorder.Take(), ElementsAre("a=3", "b=1"));
}

TEST_F(DataLookupTest, BindsAndUnbindsPathsInCode) {
    data.CacheData({{"a", 1}, {"b", 2}});
    Recorder& recorder = Start({});
    recorder.Take();

    recorder.RegisterDataID("b", true);
    EXPECT_EQ(recorder.DefaultDataID(), "");
    // Replaces the empty entry that the secondary path has left at index 0, so "b" stays at index
    // 1.
    recorder.SetDefaultDataID("a");
    EXPECT_THAT(recorder.dataIDList, ElementsAre("a", "b"));
    EXPECT_THAT(recorder.Take(), ElementsAre("b=2", "a=1"));
    EXPECT_EQ(recorder.GetDefaultLookupData<int32_t>(), 1);

    recorder.SetDefaultDataID("c");
    data.CacheData({{"a", 2}, {"b", 3}, {"c", 4}});
    // "c" has no value yet when it becomes the default, hence "c=". The change of "a" to 2 isn't
    // recorded, as "a" is no longer bound.
    EXPECT_THAT(recorder.Take(), ElementsAre("c=", "b=3", "c=4"));

    recorder.UnregisterDataID("b");
    recorder.ClearRegisteredDataIDs();
    data.CacheData({{"b", 5}, {"c", 5}});
    // One "=" comes from each of the two unbinding calls; the new values of "b" and "c" are no
    // longer reported.
    EXPECT_THAT(recorder.Take(), ElementsAre("=", "="));
}

TEST_F(DataLookupTest, IsForgottenWhenItIsDestroyed) {
    Recorder& recorder = Start({"a"});
    DestroyNow(&recorder);
    EXPECT_FALSE(data.IsLookupRegistered(recorder, "a"));
}

}  // namespace
}  // namespace game
