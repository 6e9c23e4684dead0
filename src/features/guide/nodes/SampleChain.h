#pragma once

namespace game::SampleChain {

/// For developers: adds a short tutorial to the node guide, as an example of node rows. Its links run when the guide is
/// opened next. Throws if an id already exists.
void TestDo();

}  // namespace game::SampleChain
