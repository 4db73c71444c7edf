#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/SoundMessages.h"

/// The base of a hangar feature that handles buttons by their object's name, wherever in the interface they lie.
class ButtonOwner : public engine::Component {
public:
    /// The hangar calls this while it starts; until then the buttons do nothing.
    void AddButtonsOnce();

protected:
    using Sound = Novaru::Global::Messages::PlaySoundMessage::ButtonSounds;

    /// Registers the feature's buttons, a line each: `Listen<&Settings::Open>("btnSettings");`.
    virtual void AddButtons() {}

    /// Calls a method of this component when the button, which says `click=ButtonClick`, is clicked.
    template <auto METHOD> void Listen(const std::string& button) { Listen(button, Bind<METHOD>(METHOD)); }
    static void Listen(const std::string& button, const engine::Callback<const std::string&>& handler);
    /// Gives a click sound to buttons whose action is wired elsewhere, such as tabs.
    void PlayOnClick(std::initializer_list<const char*> buttons, Sound sound);
    void Play(Sound sound);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;

private:
    template <auto METHOD, class Feature, class Signature>
    engine::Callback<const std::string&> Bind(Signature Feature::*) {
        return engine::On<METHOD>(static_cast<Feature*>(this));
    }

    bool _hasAddedButtons = false;
};
