/*
 * Keeps secrets in the desktop's keyring through libsecret, filed under the program's name and a
 * name of their own. The calls block their thread until the service answers or the thread is told
 * to stop. GetKeyring returns a reference to the shared pointer, so another keyring can be put in
 * its place.
 */
#include "engine/device/Keyring.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/system/Thread.h"
#include "engine/device/Folders.h"

#include <libsecret/secret.h>

namespace engine {

namespace {

// Lookups match the schema's name as well as both attributes. Changing any of them would leave
// secrets that are already stored unfound.
const SecretSchema schema = {
    "game.client.Secret",
    SECRET_SCHEMA_NONE,
    {{"program", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"name", SECRET_SCHEMA_ATTRIBUTE_STRING}, {}},
};

/// One call to the desktop's keyring service. It is cancelled when its thread is told to stop, and logs its error.
struct Call {
    ~Call() {
        if (error) LogWarning(std::string("The desktop's keyring can't be used: ") + error->message);
        g_clear_error(&error);
    }

    GError* error = nullptr;
    const std::unique_ptr<GCancellable, void (*)(void*)> cancellable{g_cancellable_new(), g_object_unref};
    // Declared last and so destroyed first: the callback is gone before the object that it
    // cancels.
    const std::stop_callback<Delegate<void()>> onStop{Thread::StopToken(),
                                                      [this] { g_cancellable_cancel(cancellable.get()); }};
};

class DesktopKeyring : public Keyring {
public:
    Lookup Get(const std::string& name) override {
        Call call;
        char* found = secret_password_lookup_sync(&schema, call.cancellable.get(), &call.error, "program",
                                                  program.c_str(), "name", name.c_str(), nullptr);
        // Finding nothing isn't yet a failure. It counts as one after an error, or when the search
        // shows an item that the lookup couldn't read.
        if (!found) return {.hasFailed = call.error || MayHold(name)};
        std::string secret = found;
        // Clears the library's copy from memory as it frees it.
        secret_password_free(found);
        return {.secret = secret};
    }

    bool Set(const std::string& name, const std::string& secret) override {
        Call call;
        // The third argument is the label that people see in the keyring, such as "game: token".
        // The null ends the list of attributes.
        return secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, (program + ": " + name).c_str(),
                                          secret.c_str(), call.cancellable.get(), &call.error, "program",
                                          program.c_str(), "name", name.c_str(), nullptr);
    }

private:
    /// A dismissed unlock prompt ends a lookup without an error. A search lists locked items too, without a prompt.
    bool MayHold(const std::string& name) const {
        Call call;
        GList* items = secret_password_search_sync(&schema, SECRET_SEARCH_NONE, call.cancellable.get(), &call.error,
                                                   "program", program.c_str(), "name", name.c_str(), nullptr);
        // An error counts as a yes, so that an unreachable service isn't taken for a missing
        // secret.
        const bool mayHold = items || call.error;
        g_list_free_full(items, g_object_unref);
        return mayHold;
    }

    // The last part of the path, such as "game" for "/home/anna/.local/share/game".
    const std::string program = GetFolders().persistent.filename();
};

struct Present {
    std::shared_ptr<Keyring> keyring = std::make_shared<DesktopKeyring>();
};

}  // namespace

std::shared_ptr<Keyring>& GetKeyring() {
    static Global<Present> present;
    return present->keyring;
}

}  // namespace engine
