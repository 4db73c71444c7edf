#pragma once
#include "engine/Engine.h"
#include "engine/data/Json.h"

/// The records that travel between the game and the video provider. Each member bears the name of its JSON key; one
/// without a value is left out.

struct VideoAdCurrency {
    engine::Json ToJson() const;

    std::string cur;
    int val = 0;
    int d = 0;  // digits
    int t = 0;  // 0 real, 1 virtual, 2 crypto
};

struct VideoAdCurrencyList {
    engine::Json ToJson() const;

    std::vector<VideoAdCurrency> Currencies;
};

/// Opens a session.
struct VideoAdSessionDetails {
    engine::Json ToJson() const;

    std::string country;
    std::string plat = "unknown";
    std::string lang;
    std::string pid = "Unknown";
    std::string pid_type = "steam";
    std::string device = "Unknown";
    int coppa = 0;
    int underage = 0;
    int age = 18;
    int min_age = 0;
    int max_age = 100;
    int gg = 2;  // 0 male, 1 female, 2 neither
    int ls = 0;
    std::optional<VideoAdCurrency> lsv = {};
    std::optional<std::string> psd = {};
    int gs = 0;
    int lt = 0;
    int gdpr = 0;
    int gdpr_consent = 0;
};

/// Asks for a video.
struct VideoAdClientDetails {
    engine::Json ToJson() const;

    std::string country;
    std::optional<std::string> idfa;
    std::string plat = "unknown";
    std::string lang;
    std::string ip;
    int w = 0;
    int h = 0;
    std::string pid = "Unknown";
    std::string pid_type = "steam";
    std::string device = "Unknown";
    int coppa = 0;
    int underage = 0;
    int age = 18;
    std::optional<std::string> slot_id = {};
    int ls = 0;
    std::optional<VideoAdCurrency> lsv = {};
    std::optional<VideoAdCurrencyList> rv = {};
    int gs = 0;
    int lt = 0;
    int gdpr = 0;
    int gdpr_consent = 0;
    bool media_files = true;
    std::optional<int> max_length = {};
};

/// The start-up telemetry.
struct VideoAdInitMessage {
    engine::Json ToJson() const;

    std::string type = "init";
    std::string idfa;
    std::string pw_sdk_ver = "0.1.0";
    std::string engine_ver;
    std::string gametitle_id;
    std::string sdk_id;
    std::string message = "Bridge initialized";
};

/// A video that the provider offers.
struct VideoAdOpportunity {
    std::string creativeUrl;
    int length = 0;
    std::string receipt;  // identifies this view in the reports
};

struct VideoAdOpportunityList {
    /// Throws when the text is no JSON, or a member is of the wrong kind.
    static VideoAdOpportunityList Parse(std::string_view text);
    /// The first opportunity's; empty without one.
    std::string CreativeUrl() const { return opportunities.empty() ? "" : opportunities[0].creativeUrl; }

    std::vector<VideoAdOpportunity> opportunities;
};

/// Why a video was stopped before its end.
NAMED_ENUM(VideoAdAbortReason, int, Cancel, Other)
