/*
 * Copies archive entries to plain files in two ways: a single entry in a task spread over frames,
 * or the wanted bundles of a whole archive on a worker thread. Both read through Package, which
 * only moves forward, and write through Copy, which removes the old hash file before the new copy
 * takes its place and writes the new one afterwards. After an interruption NeedsCopy thus finds an
 * outdated hash or none, and the copy is made again.
 */
#include "content/assets/JarExtractor.h"

#include "content/packs/Utf8Locale.h"
#include "core/bytes/Hash.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/runtime/ThreadPool.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Numbers.h"
#include "engine/device/Folders.h"

#include <archive.h>
#include <archive_entry.h>
#include <memory>
#include <stdexcept>

namespace game::JarExtractor {

namespace fs = std::filesystem;
using namespace QZ::Debug;

namespace {

/// An archive, read from its start to its end.
class Package {
public:
    explicit Package(const std::string& file) {
        archive_read_support_format_zip(reader.get());
        Check(archive_read_open_filename(reader.get(), file.c_str(), 64 * 1024));
    }

    /// Goes to the next entry; false at the end.
    bool Next() {
        // libarchive converts names by the current locale, so this has to be in force until the
        // name is fetched; otherwise one such as "Ärger" may come out as null.
        const QZ::Utf8Locale namesAreUtf8;
        archive_entry* entry = nullptr;
        if (Check(archive_read_next_header(reader.get(), &entry)) == ARCHIVE_EOF) return false;
        const char* path = archive_entry_pathname(entry);
        // The text belongs to the entry, which the next header overwrites, so it is copied.
        name = path ? path : "";
        return true;
    }
    /// Empty before the first entry, and for a name that can't be read.
    const std::string& GetName() const { return name; }

    /// The next bytes of the entry; none at its end.
    std::string Read(size_t most) {
        std::string bytes(most, '\0');
        const la_ssize_t size = archive_read_data(reader.get(), bytes.data(), most);
        // Even a warning, such as a wrong checksum, means that the bytes can't be used.
        if (size < 0) throw std::runtime_error(archive_error_string(reader.get()));
        // The size is what was really read: an entry of 120,000 bytes, read in steps of 51,200,
        // gives 51,200, 51,200, 17,600 and then 0.
        bytes.resize(size);
        return bytes;
    }

private:
    // Lets success, the end of the archive and warnings pass, and throws for the codes below
    // ARCHIVE_WARN. Read is stricter and doesn't use it.
    int Check(int result) {
        if (result < ARCHIVE_WARN) throw std::runtime_error(archive_error_string(reader.get()));
        return result;
    }

    // The deleter also runs when the constructor's Check throws, because this member is complete
    // by then.
    const std::unique_ptr<archive, int (*)(archive*)> reader{archive_read_new(), archive_read_free};
    std::string name;
};

// Only the last part of the path counts, so the hash file lies in the persistent folder wherever
// the copy is, and copies with equal file names share one.
fs::path HashFileOf(const fs::path& file) {
    return GetOutFilename(file) += ".hash";
}

/// An unfinished copy. Its hash file is written when it is complete.
class Copy {
public:
    // The file is made from the member, as the parameter has been moved from by then. This needs
    // output to be declared before file.
    Copy(fs::path output, int32_t hash) : output(std::move(output)), hash(hash), file(this->output) {}

    /// Copies up to so many bytes of the package's entry; false at its end.
    bool Step(Package& package, size_t most) {
        // An empty read marks the end, so an entry of exactly one step's size takes two calls: the
        // first writes, the second finishes.
        const std::string bytes = package.Read(most);
        if (!(bytes.empty() ? Finish() : file.Write(bytes))) throw std::runtime_error("can't write " + output.string());
        return !bytes.empty();
    }

private:
    bool Finish() {
        Log("writing hash information for {0} => {1}", output.string(), hash);
        // The old hash file must never lie beside the new copy, even if the program is killed here.
        std::error_code error;
        fs::remove(HashFileOf(output), error);
        // The chain stops at the first failure: the new copy isn't finished while the old hash
        // file is still there, and no hash is written for an unfinished copy.
        return !error && file.Finish() && WriteFile(HashFileOf(output), ToText(hash));
    }

    const fs::path output;
    const int32_t hash;
    FileReplacement file;
};

// The parameters are taken by value because the task outlives the call that started it.
Task CopyEntry(std::string package, std::string entry, fs::path output, int32_t hash) {
    Package reader(package);
    while (reader.GetName() != entry) {
        if (!reader.Next()) throw std::runtime_error("there is no " + entry);
    }
    // Made after the search, so that a missing entry throws before an output is begun.
    Copy copy(output, hash);
    // An entry of 200,000 bytes takes four steps with data, each followed by a frame's wait, and a
    // fifth that finishes it.
    constexpr size_t kBytesAFrame = 51200;
    while (copy.Step(reader, kBytesAFrame)) co_await NextFrame();
}

void CopyBundles(const std::string& package, const std::map<std::string, int32_t>& hashes) {
    Log("Loading jar file: {0}", package);
    Package reader(package);
    // A stop request is noticed between entries, so a copy that has begun is still completed.
    while (reader.Next() && !Thread::StopToken().stop_requested()) {
        const fs::path entry = reader.GetName();
        // The table's keys have neither folder nor ending: "a/Hero.assetbundle" is looked up as
        // "Hero".
        const auto hash = hashes.find(entry.stem());
        if (entry.extension() != ".assetbundle") continue;
        if (hash == hashes.end()) {
            Log("Skipping {0}", entry.string());
            continue;
        }
        const fs::path output = GetOutFilename(entry);
        if (!NeedsCopy(output, hash->second)) continue;
        Log("Writing file {0}", output.string());
        // An exception here ends the whole pass, but the bundles completed before it keep their
        // hash files and are passed over next time.
        Copy copy(output, hash->second);
        constexpr size_t kBytesAStep = 1024 * 1024;
        while (copy.Step(reader, kBytesAStep)) {
        }
    }
}

}  // namespace

bool NeedsCopy(const fs::path& output, int32_t expectedHash) {
    std::error_code error;
    const auto hash = ReadFile(HashFileOf(output));
    if (!hash) Log("no hash information found");
    // If existence can't be determined, the copy counts as missing and is made again.
    return !hash || ParseInt32(*hash) != expectedHash || !fs::exists(output, error);
}

int32_t GenerateJarLoadID(const std::string& package, const std::string& entry) {
    return QZ::Hash::StringHash(package + ":" + entry);
}

fs::path GetOutFilename(const fs::path& file) {
    return GetFolders().persistent / file.filename();
}

Answer<bool> SyncLoadFromJar(std::string package, std::string entry, fs::path output, int32_t expectedHash) {
    Log("SyncLoadFromJar filePath:{0}, outputPath:{1}", entry, output.string());
    Answer<bool> answer;
    // The lambda itself is handed over, not its task: a coroutine lambda finds its captures in the
    // closure, which must live as long as the coroutine.
    QZ::Coroutines::Run([=]() -> Task {
        bool isThere = false;
        try {
            if (NeedsCopy(output, expectedHash)) co_await CopyEntry(package, entry, output, expectedHash);
            isThere = true;
        } catch (const std::exception& error) {
            LogError("{0} can't be copied from {1}: {2}", entry, package, error.what());
        }
        // Stands behind the try block, so that whoever waits gets an answer after a failure too.
        answer.Callback()(isThere);
    });
    return answer;
}

void ExtractAssetBundles(std::string package, std::map<std::string, int32_t> hashes, QZ::Action<bool> callback) {
    // With one thread, queued archives are unpacked one after the other, so two calls don't write
    // the same bundle at once.
    struct Worker : QZ::ThreadPool {
        Worker() : ThreadPool(1) {}
    };
    static Global<Worker> worker;
    worker->Queue([=] {
        bool isDone = false;
        try {
            CopyBundles(package, hashes);
            isDone = true;
        } catch (const std::exception& error) {
            LogError("Failed to extract bundles! {0}", error.what());
        }
        callback(isDone);
    });
}

}  // namespace game::JarExtractor
