#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

class GameStage;

namespace steps {

/// Does what a player does, with real touches and keys, and runs the game meanwhile. A step that cannot be taken
/// throws, with one line that says why.
class Player {
public:
    /// What differs between the client and a test.
    struct Host {
        std::function<void()> runFrame;
        std::function<void(std::string_view line)> print;
        std::function<void(const engine::Path& file)> savePicture;
    };
    static constexpr double DEFAULT_TIMEOUT = 600;

    /// The timeout, in seconds of game time, bounds each wait for a stage or for a request.
    explicit Player(Host host, double timeout = DEFAULT_TIMEOUT) : _host(std::move(host)), _timeout(timeout) {}

    /// Prints "reached: NAME" for the stage and for those on the way.
    void Until(const GameStage& stage);
    /// Frees a captured cursor for the click.
    void Click(const std::string& name);
    /// Clicks until nothing of that name comes any more, as a player takes awards: none, one, or one after the other.
    void ClickAway(const std::string& name);
    void Wait(double seconds);
    /// The computer sleeps: the game stands still, and all clocks but its own go on.
    void Sleep(double seconds);
    void Hold(engine::Key key, double seconds);
    /// Moves a finger sideways from the middle of the screen, by so many units of the interface.
    void Drag(float distance);
    /// Moves the mouse by so many counts to the right and down.
    void Look(const glm::vec2& counts);
    /// Replaces the text of the field that has the focus.
    void Type(const std::string& text);
    void Read();
    void Screenshot(const engine::Path& file);

    /// Notes that a new screen has just opened: it is read or photographed only after its panels have come in.
    void NoteArrival();

    /// Whether a line of the log says that a scene could not be loaded.
    static bool IsSceneRefusal(std::string_view line) {
        return line.contains("The scene ") && line.contains(" is refused");
    }

private:
    void RunFrame();
    /// False if nothing of that name can be touched within the seconds.
    bool Touch(const std::string& name, double patience);
    /// False if the seconds run out, or the game quits, first.
    bool RunUntil(const std::function<bool()>& condition, double seconds);
    /// Lets the game answer an input: runs half a second, and on until no request is under way.
    void Settle();
    void ReportStagesBefore(const GameStage& goal);

    Host _host;
    double _timeout;
    double _panelsArriveAt = 0;
    std::set<const GameStage*> _reported;
    std::string _refusal;  // of the last scene that could not be loaded
    engine::LogTarget _refusalWatch{[this](std::string_view line, engine::Severity) {
        if (IsSceneRefusal(line)) _refusal = line;
    }};
};

}  // namespace steps
