#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/storage/PreferencesDamage.h"
#include "engine/text/Strings.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace engine;

TEST(Preferences, AreThereAtTheNextStartWhateverTheyHold) {
    TempFolder device;
    const std::string KEY = "ключ: 5\n", LONG = std::string(3'000'000, '\n') + '\0' + "\xFF";
    {
        Stage stage(device.path);
        stage.preferences.SetString(KEY, LONG);
        stage.preferences.SetString("", "");
        stage.preferences.SetFloat("volume", 0.1f);
        stage.preferences.SetInt("level", -7);
        stage.preferences.SetInt("gone", 1);
        stage.preferences.DeleteKey("gone");
    }
    Stage stage(device.path);
    auto& read = stage.preferences;
    EXPECT_TRUE(read.GetString(KEY) == LONG);
    EXPECT_EQ(std::tuple(read.GetFloat("volume"), read.GetInt("level"), read.GetInt("volume", 9)),
              std::tuple(0.1f, -7, 9));
    EXPECT_TRUE(read.HasKey("") && !read.HasKey("gone"));
}

TEST(Preferences, ADamagedFileIsKeptAside) {
    TempFolder device;
    WriteFile(device.path / "preferences", "# 0\ni 5:level 1:7\ns 4:name 900:Mar");
    LogRecord log;
    EXPECT_EQ(Preferences(device.path / "preferences").GetInt("level"), 7);
    EXPECT_TRUE(ReadFile(device.path / "preferences.damaged").value().ends_with("Mar"));
    std::filesystem::remove(device.path / "preferences.backup");
    Stage stage(device.path);
    EXPECT_EQ(stage.preferences.GetInt("level"), 7);
    EXPECT_EQ(PreferencesDamage(stage.preferences.GetInt(PREFERENCES_DAMAGE_KEY)), PreferencesDamage::PartlyLost);
}

TEST(Preferences, TheLastGoodCopyReplacesADamagedFile) {
    const std::function<std::string(std::string)> DAMAGES[] = {
        [](std::string) { return ""; },
        [](std::string text) { return std::string(text.size(), '\0'); },
        [](std::string text) { return text.substr(0, text.size() - 3); },
        [](std::string text) { return text.substr(0, text.find("s 6:device")); },
        [](std::string text) { return Replace(text, "newest", "nEwest"); },
    };
    for (const auto& damage : DAMAGES) {
        LogRecord log;
        TempFolder device;
        const Path file = device.path / "preferences";
        for (const char* id : {"older", "newest"}) Preferences(file).SetString("device", id);
        EXPECT_FALSE(Preferences(file).HasKey(PREFERENCES_DAMAGE_KEY));
        WriteFile(file, damage(ReadFile(file).value()));

        const Preferences restored(file);
        EXPECT_EQ(restored.GetString("device"), "newest");
        EXPECT_EQ(PreferencesDamage(restored.GetInt(PREFERENCES_DAMAGE_KEY)), PreferencesDamage::RestoredFromBackup);
    }
}

TEST(Preferences, AFileThatCannotBeReadIsNotTakenForANewDevice) {
    TempFolder device;
    WriteFile(device.path / "preferences/unreadable", "");  // a folder, which not even root can read as a file
    Stage stage(device.path);
    EXPECT_TRUE(std::filesystem::exists(device.path / "preferences.damaged/unreadable"));
}

TEST(Preferences, AKillAtAnyMomentLosesNothingThatWasSaved) {
    TempFolder device;
    Path file = device.path / "preferences";
    auto payloadOf = [](int number) { return std::string(200'000, char('a' + number % 26)); };
    for (int round = 0; round < 40; ++round) {
        int saves[2];
        ASSERT_EQ(pipe(saves), 0);
        pid_t child = fork();
        if (child == 0)
            for (Preferences preferences(file);;) {
                int number = preferences.GetInt("number") + 1;
                preferences.SetInt("number", number);
                preferences.SetString("payload", payloadOf(number));
                if (!preferences.Save() || write(saves[1], &number, sizeof number) < 0) _exit(1);
            }
        close(saves[1]);
        int saved = 0;
        ASSERT_GT(read(saves[0], &saved, sizeof saved), 0);
        usleep(unsigned(round) * 100);  // another moment each time
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(saves[0], &saved, sizeof saved) > 0) {}
        close(saves[0]);

        Preferences found(file);
        ASSERT_GE(found.GetInt("number"), saved);
        ASSERT_TRUE(found.GetString("payload") == payloadOf(found.GetInt("number")));
    }
}

FUZZ(Preferences, Read, "# 0\ni 5:level 2:-7\nf 6:volume 3:0.1\ns 4:name 6:Marlow\n") {
    LogRecord log;
    TempFolder device;
    WriteFile(device.path / "preferences", input);
    Preferences(device.path / "preferences");
}
