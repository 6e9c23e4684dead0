/*
 * Measures ParseJson and WriteJson against another library on one large made-up reply. ReplyMaker
 * builds the tree, Reply turns it into text once and keeps it, and both benchmarks start from that
 * text. Compare runs the two sides within the same iteration, reports the time of ours and gives
 * the ratio as a counter.
 */
#include "engine/base/Json.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <malloc.h>
#include <nlohmann/json.hpp>
#include <random>

// Every reply and push passes through the reader and the writer, so both must be at least twice as fast as a library
// that others use. It is here only as a measure.
namespace engine {
namespace {

// Draws its values from one generator with a fixed seed, so the reply is the same in each run. The
// order of the draws matters: a field added in the middle changes the values that follow it, and
// results from before and after can't be compared exactly.
class ReplyMaker {
public:
    // The items make up the bulk: 11,000 with 9 fields each are 99,000 values.
    Table Make() {
        List items, heroes, mails;
        for (int i = 0; i < 11000; ++i) items.Add(Item());
        for (int i = 0; i < 900; ++i) heroes.Add(Hero());
        for (int i = 0; i < 400; ++i) mails.Add(Mail());
        Table levels;
        for (int i = 0; i < 1500; ++i) {
            levels.Set("level_" + std::to_string(i),
                       Table{{"stars", Number(3)}, {"best", Number(100000)}, {"last", 1.7e9 + Number(1000000)}});
        }
        const Table wallet{{"gold", Number(100000000)}, {"gems", Number(10000)}, {"energy", 117.25}};
        const Table user{{"id", Id()}, {"name", "Ælfwine"}, {"wallet", wallet}, {"levels", levels}};
        return {{"ts", 1766725200.417},
                {"err", Value()},
                {"result", Table{{"user", user}, {"inventory", items}, {"heroes", heroes}, {"mails", mails}}}};
    }

private:
    Table Item() {
        // Mixes texts, whole numbers, fractions and flags, and leaves the slot null about half of
        // the time.
        return {{"id", Id()},
                {"model", "item_" + std::to_string(Number(900))},
                {"level", Number(60)},
                {"count", Number(99)},
                {"locked", Flag()},
                {"rarity", Number(6)},
                {"power", Fraction()},
                {"obtained", 1.7e9 + Number(1000000)},
                {"slot", Flag() ? Value("main_hand") : Value()}};
    }
    Table Hero() {
        List skills;
        for (int i = 0; i < 6; ++i) skills.Add(Table{{"id", Number(5000)}, {"level", Number(10)}});
        const Table stats{{"attack", Fraction()}, {"defence", Fraction()}, {"speed", Number(200)}, {"luck", 0.05}};
        return {{"id", Id()}, {"model", "hero_" + std::to_string(Number(300))}, {"stats", stats}, {"skills", skills}};
    }
    Table Mail() {
        // The line break and the quotes need escapes, and the Chinese characters take several
        // bytes each in UTF-8, so the slower ways through a text are used as well.
        return {{"id", Id()},
                {"subject", "Your reward of the season"},
                {"body", "Dear hero,\nthe \"Cup of Ages\" is over: 你的奖励已经到了. Fetch it within 7 days!"},
                {"read", Flag()}};
    }
    // Gives 0 to limit - 1, so limit must be above 0.
    int Number(int limit) { return static_cast<int>(random() % limit); }
    bool Flag() { return random() % 2 == 0; }
    // Up to three decimals: 123456 becomes 123.456, and the largest value is 999.999.
    double Fraction() { return Number(1000000) / 1000.0; }
    std::string Id() {
        std::string id;
        for (int i = 0; i < 24; ++i) id += "0123456789abcdef"[random() % 16];
        return id;
    }

    std::mt19937 random{1};
};

const std::string& Reply() {
    static const std::string reply = WriteJson(ReplyMaker().Make()).value();
    return reply;
}

double ProcessorTime() {
    // Counts the processor time of the whole process, in seconds. Time spent waiting while other
    // programs run is left out.
    return static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
}

/// Runs both by turns, so that whatever else the machine does slows both, and tells how often ours fits into the other.
template <class Ours, class Other>
void Compare(benchmark::State& state, Ours ours, Other other) {
    // Else one of them pays for memory pages that the other gave back to the system.
    mallopt(M_MMAP_THRESHOLD, 1 << 30);
    // 1 << 30 bytes are 1 GiB. The setting holds for the whole process and stays after the
    // benchmark has ended.
    mallopt(M_TRIM_THRESHOLD, 1 << 30);

    double oursTime = 0, otherTime = 0;
    for (auto _ : state) {
        const double start = ProcessorTime();
        ours();
        const double middle = ProcessorTime();
        other();
        oursTime += middle - start;
        otherTime += ProcessorTime() - middle;
        // Hands over the time of ours alone. This takes effect through UseManualTime at the
        // registration; without it the reported time would include the other library.
        state.SetIterationTime(middle - start);
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * Reply().size()));
    // If ours took 4 ms in total and the other 10 ms, this gives 2.5.
    state.counters["times_as_fast"] = otherTime / oursTime;
}

void ReadReply(benchmark::State& state) {
    // Both results are temporaries that die inside their lambda, so freeing the tree counts on
    // both sides.
    Compare(
        state, [] { benchmark::DoNotOptimize(ParseJson(Reply())); },
        [] { benchmark::DoNotOptimize(nlohmann::json::parse(Reply())); });
}
BENCHMARK(ReadReply)->Unit(benchmark::kMillisecond)->UseManualTime();

void WriteReply(benchmark::State& state) {
    // Both trees come from the same text and are made before the loop, so the loop measures
    // writing alone.
    const Value tree = ParseJson(Reply());
    const auto other = nlohmann::json::parse(Reply());
    Compare(state, [&] { benchmark::DoNotOptimize(WriteJson(tree)); }, [&] { benchmark::DoNotOptimize(other.dump()); });
}
BENCHMARK(WriteReply)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace engine
