/*
 * Ties the loading spinner to a request's callback: WhileBusy returns a handler that owns a
 * BusySign, which shows the spinner when created and hides it once.
 */
#include "dungeon/services/BusyRequest.h"

#include "ui/framework/screens/LoadingSpinner.h"

namespace QZ::Lumox {

namespace {

class BusySign {
public:
    BusySign() { game::LoadingSpinner::Show(); }
    ~BusySign() { Hide(); }
    BusySign(const BusySign&) = delete;
    void Hide() {
        // The exchange lets the answer and the destructor both call Hide, while the spinner is
        // told just once.
        if (std::exchange(isShown, false)) game::LoadingSpinner::Hide();
    }

private:
    bool isShown = true;
};

}  // namespace

CodeAPI::CodeHandler WhileBusy(const CodeAPI::CodeHandler& callback) {
    // Copies of the handler share one sign, so the spinner stays until an answer comes or the last
    // copy is gone.
    return [busy = std::make_shared<BusySign>(), callback](eResponseCode code, const Value& result) {
        busy->Hide();
        callback(code, result);
    };
}

}  // namespace QZ::Lumox
