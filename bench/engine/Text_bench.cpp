/*
 * Measures the layout of one marked-up text, part Latin and part Chinese, for a thousand labels.
 * One benchmark wraps the text and measures the result, the other turns it into vertices. Both set
 * up a new label for each step, so that setup is part of both times.
 */
#include "engine/ui/text/FreeTypeFont.h"
#include "engine/ui/text/SymbolText.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr int kLabels = 1000;

SymbolText MakeLabel(int index) {
    SymbolText label;
    label.SetFont(&DefaultFont());
    // Five sizes in turn, 16 to 32: index 7 gives 16 + 2 * 4 = 24.
    label.fontSize = 16 + index % 5 * 4;
    label.encoding = true;
    label.regionWidth = label.rectWidth = 240;
    label.regionHeight = label.rectHeight = 200;
    label.alignment = Alignment::Center;
    label.Update();
    return label;
}

const std::u16string kText = u"[b]Lv. 42[/b] 攻击力 [ff8800]+1,250[-] for every hero of the team";

/// What a label does when its text changes: breaking it into lines and measuring them.
void MeasureLabels(benchmark::State& state) {
    for (auto _ : state) {
        for (int i = 0; i < kLabels; ++i) {
            const SymbolText label = MakeLabel(i);
            std::u16string wrapped;
            label.WrapText(kText, wrapped, true, false, false);
            benchmark::DoNotOptimize(label.CalculatePrintedSize(wrapped));
        }
    }
}
BENCHMARK(MeasureLabels)->Unit(benchmark::kMillisecond);

void PrintLabels(benchmark::State& state) {
    std::vector<Vec3> verts;
    std::vector<Vec2> uvs;
    std::vector<Colour> colours;
    for (auto _ : state) {
        for (int i = 0; i < kLabels; ++i) {
            // Clearing keeps the capacity, so the buffers stop growing once they have held the
            // largest label.
            verts.clear();
            uvs.clear();
            colours.clear();
            MakeLabel(i).Print(kText, verts, &uvs, &colours);
        }
    }
    // Four vertices make two triangles, hence the half. The buffers hold just the last label,
    // which is taken to stand for all of them.
    state.counters["triangles"] = double(verts.size() / 2 * kLabels);
}
BENCHMARK(PrintLabels)->Unit(benchmark::kMillisecond);

}  // namespace
