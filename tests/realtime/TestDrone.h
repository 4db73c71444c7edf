#pragma once
#include "realtime/objects/NetworkView.h"

/// Notes what reaches it over the network.
class TestDrone : public engine::Component, public realtime::Observable, public realtime::InstantiateCallback {
public:
    void Land(int pad, glm::vec2 spot) { notes += fmt::format("land {} {};", pad, spot.y); }
    void Wave() { notes += "wave;"; }

    void OnNetworkInstantiate(const realtime::MessageInfo&) override { notes += "made;"; }
    void OnWriteStream(realtime::StreamWriter& stream) override {
        if (height > 0) stream.SendNext(height);
    }
    void OnReadStream(realtime::StreamReader& stream, const realtime::MessageInfo& info) override {
        height = stream.ReceiveNext<float>();
        times.push_back(info.sentServerTime);
    }

    std::string notes;
    float height = 0;
    std::vector<double> times;

protected:
    void OnWake() override {
        const realtime::NetworkView& view = *Owner().Get<realtime::NetworkView>();
        notes +=
            fmt::format("{} of {} with {};", view.ViewId(), view.OwnerActorNumber(), view.InstantiationData().size());
    }
};
