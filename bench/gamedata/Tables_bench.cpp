/*
 * Measures how fast a table is taken in, by building a shop table of 20,000 rows in memory and
 * handing the same bytes to ClientDataUtil in each iteration.
 */
#include "gamedata/schema/Shop.h"
#include "gamedata/templates/tables/ClientDataUtil.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

/// At a login the player waits for all tables, which have about this many rows.
void LoadRows(benchmark::State& state) {
    flatbuffers::FlatBufferBuilder builder;
    std::vector<flatbuffers::Offset<VQ::DataCache::ShopInfo>> rows;
    for (int id = 0; id < 20'000; ++id) {
        const std::string name = "The shop with the number " + std::to_string(id);
        rows.push_back(VQ::DataCache::CreateShopInfoDirect(builder, id, "common", "gold,hc", name.c_str()));
    }
    // FlatBuffers needs children before their parents: names and rows first, then the set that
    // holds them, then the root.
    const std::vector sets{
        VQ::DataCache::CreateConditionShopDirect(builder, nullptr, nullptr, false, 0, nullptr, nullptr, 0, &rows)};
    builder.Finish(VQ::DataCache::CreateShopDirect(builder, &sets));
    // Points into the builder's memory, so the builder must live, unchanged, until the loop has
    // ended.
    const std::string_view bytes(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());

    for (auto _ : state) {
        // A refused table would give a time that means nothing, so the run is marked as failed.
        if (!ClientDataUtil::OnFlatBuffersEntityUpdated("Shop", bytes)) state.SkipWithError("refused");
    }
    state.SetItemsProcessed(state.iterations() * rows.size());
}
BENCHMARK(LoadRows)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
