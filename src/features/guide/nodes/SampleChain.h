#pragma once

namespace game::SampleChain {

/// For developers: adds a short tutorial to the node guide, as an example of node rows. Its links start at the guide's
/// next Open. Throws at the first id that is taken.
void TestDo();

}  // namespace game::SampleChain
