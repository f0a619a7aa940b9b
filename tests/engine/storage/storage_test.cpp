/*
 * Checks what is kept on disk: whole files, preferences, encrypted logins and names that one run
 * owns. Each test works in a temporary folder that stands in for the persistent one and is removed
 * at its end. Changing the persistent folder in the middle of a test plays another edition or a
 * later run, since values are then looked up in the new place.
 */
#include "engine/storage/credentials.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"

#include <csignal>
#include <cstdlib>
#include <doctest/doctest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// A new folder that is the persistent one while the test runs.
struct TemporaryFolder {
    std::filesystem::path path;
    // Initialized before the constructor's body runs, so it still gets the folder that was set
    // before the test.
    std::filesystem::path before = PersistentFolder();

    TemporaryFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "storage_XXXXXX").string();
        path = mkdtemp(name.data());
        // One level below the temporary folder, so that tests can put other editions and the key
        // beside it and all of it is removed together.
        SetPersistentFolder(path / "data");
    }
    ~TemporaryFolder() {
        SetPersistentFolder(before);
        std::filesystem::remove_all(path);
    }
};

int Rights(const std::filesystem::path& file) {
    struct stat facts {};
    return stat(file.c_str(), &facts) == 0 ? facts.st_mode & 0777 : -1;
}

}  // namespace

TEST_CASE("a file is there whole, missing, or unreadable") {
    TemporaryFolder folder;
    auto file = PersistentFolder() / "deep" / "7_summaryData.json";
    CHECK_FALSE(ReadFile(file));
    WriteFile(file, std::string("a\0b", 3));
    CHECK(ReadFile(file) == std::string("a\0b", 3));
    // A folder in the file's place is an error, not a missing file, which would give an empty
    // result.
    CHECK_THROWS_AS(ReadFile(file.parent_path()), FileError);
    CHECK_THROWS_AS(WriteFile(file / "below", "x"), FileError);

    // The disk is full in the middle of writing: the old content stays, and no rest is left behind.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit small = before;
    // Only the soft limit is lowered, so that it can be raised again below. Writing 5000 bytes
    // then fails after 1000; with SIGXFSZ not ignored, the signal would end the process instead.
    small.rlim_cur = 1000;
    setrlimit(RLIMIT_FSIZE, &small);
    CHECK_THROWS_AS(WriteFile(file, std::string(5000, 'x')), FileError);
    setrlimit(RLIMIT_FSIZE, &before);
    CHECK(ReadFile(file)->size() == 3);
    CHECK(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}) == 1);

    CHECK(DeleteFile(file));
    CHECK_FALSE(DeleteFile(file));
}

TEST_CASE("several windows write one file at once, and a killed one leaves nothing behind") {
    TemporaryFolder folder;
    auto file = PersistentFolder() / "preferences.json";
    auto write = [&] {
        for (int i = 0; i < 200; i++) WriteFile(file, std::string(5000, 'x'));
    };
    pid_t other = fork();
    // The child leaves by _exit in both cases, which skips destructors: otherwise it would remove
    // the folder that the parent still writes to, and go on with the tests.
    if (other == 0) {
        try {
            write();
            _exit(0);
        } catch (const FileError&) {
            _exit(1);
        }
    }
    CHECK_NOTHROW(write());
    int end = -1;
    REQUIRE(waitpid(other, &end, 0) == other);
    CHECK(end == 0);

    // Plays the rest of a writer that was killed halfway, named after its process. The child has
    // been waited for, so that process no longer runs, and the next writes must clear the rest
    // away.
    WriteFile(file.string() + ".new" + std::to_string(other), "hal");
    write();
    CHECK(std::distance(std::filesystem::directory_iterator(PersistentFolder()), {}) == 1);
}

TEST_CASE("preferences keep their kinds from run to run") {
    TemporaryFolder folder;
    auto& preferences = Preferences();
    preferences.Set("lang", 2);
    preferences.Set("volume", 80.0f);
    preferences.Set("grade", "3 \"b\"");
    preferences.Set("gone", 1);
    preferences.Delete("gone");
    preferences.Save();
    preferences.Set("lang", 3);  // never saved

    auto home = PersistentFolder();
    CHECK(Rights(home) == 0700);
    CHECK(Rights(home / "preferences.json") == 0600);
    // Leaving the folder and coming back makes the preferences read the file again, so the unsaved
    // 3 is lost and the saved 2 returns.
    SetPersistentFolder(folder.path / "other edition");
    CHECK_FALSE(preferences.Has("lang"));
    SetPersistentFolder(home);
    CHECK(preferences.Int("lang") == 2);
    CHECK(preferences.Float("volume") == 80);
    // The volume was set as a float, so asking for an int gives the default, not 80.
    CHECK(preferences.Int("volume", -1) == -1);
    CHECK(preferences.Text("grade") == "3 \"b\"");
    CHECK_FALSE(preferences.Has("gone"));
    CHECK(preferences.Text("gone", "default") == "default");

    preferences.DeleteAll();
    preferences.Save();
    CHECK(ReadFile(home / "preferences.json") == "{}\n");
}

TEST_CASE("preferences that can't be read are never written over") {
    TemporaryFolder folder;
    auto file = PersistentFolder() / "preferences.json";
    std::filesystem::create_directories(file);  // gives what a failing disk does
    CHECK_FALSE(Preferences().CanBeRead());
    Preferences().Set("lang", 3);
    Preferences().Set("volume", 80.0f);
    Preferences().Save();
    std::filesystem::remove(file);
    WriteFile(file, R"({"lang": 2, "login": "old"})");
    CHECK(Preferences().Text("login") == "old");
    // Once the file can be read, its values join those set meanwhile, and the newer ones win: 3
    // over the file's 2, while the login stays.
    CHECK(Preferences().Int("lang") == 3);
    Preferences().Save();
    CHECK(ReadFile(file)->find("\"login\": \"old\"") != std::string::npos);

    SetPersistentFolder(folder.path / "damaged");
    file = PersistentFolder() / "preferences.json";
    WriteFile(file, "{\"lang\": 2,");
    // Damaged text differs from a failing disk: the default counts, and saving starts a new file
    // after the old text is kept under another name.
    CHECK(Preferences().Int("lang", 7) == 7);
    Preferences().Set("lang", 3);
    Preferences().Save();
    CHECK(ReadFile(file) == "{\n  \"lang\": 3\n}\n");
    CHECK(ReadFile(file.string() + ".old1") == "{\"lang\": 2,");
}

TEST_CASE("logins lie encrypted in the folder, their key elsewhere") {
    TemporaryFolder folder;
    setenv("XDG_CONFIG_HOME", (folder.path / "config").c_str(), 1);

    // Another edition makes the key just now, which will be the one for both.
    FileLock other;
    // While another holds the lock, storing fails rather than making a second key.
    REQUIRE(other.Take(folder.path / "config/velmor/credentials.lock"));
    CHECK_FALSE(Credentials::Store("token", Secret("1")));
    other.GiveBack();

    CHECK(Credentials::Store("token", Secret("{\"secret\":\"s3cr3t\"}")));
    REQUIRE(Credentials::Load("token"));
    CHECK(Credentials::Load("token")->Reveal() == "{\"secret\":\"s3cr3t\"}");
    CHECK_FALSE(Credentials::Load("other"));

    auto file = PersistentFolder() / "credentials";
    CHECK(Rights(file) == 0600);
    CHECK(ReadFile(file)->find("s3cr3t") == std::string::npos);
    CHECK(ReadFile(file)->find("token") == std::string::npos);

    auto home = PersistentFolder();
    SetPersistentFolder(folder.path / "other edition");
    CHECK_FALSE(Credentials::Load("token"));
    std::filesystem::rename(home, folder.path / "renamed");
    // The logins must go on working under a new folder name, here also given with a slash at its
    // end.
    SetPersistentFolder(folder.path / "renamed/");
    Credentials::Store("second", Secret("2"));
    Credentials::Delete("token");
    CHECK_FALSE(Credentials::Load("token"));
    CHECK(Credentials::Load("second")->Reveal() == "2");

    std::filesystem::remove_all(folder.path / "config");  // copied to another machine
    CHECK_FALSE(Credentials::Load("second"));
}

TEST_CASE("a name belongs to one run until that ends") {
    TemporaryFolder folder;
    auto file = folder.path / "names";
    OwnedNames ours(file);
    {
        OwnedNames theirs(file);
        CHECK(theirs.Take("1_0"));
        CHECK(theirs.Take("1_0"));
        CHECK_FALSE(ours.Take("1_0"));
        CHECK(ours.Take("1_1"));
        CHECK(ReadFile(file));  // which opens and closes it
        // Locks made with fcntl are lost as soon as the process closes any descriptor of the file.
        // The read above does just that, and 1_1 must still be ours.
        CHECK_FALSE(theirs.Take("1_1"));
    }
    CHECK(ours.Take("1_0"));
}
