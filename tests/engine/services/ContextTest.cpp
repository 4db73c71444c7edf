#include "support/Stage.h"

namespace {
std::string order;

struct IChat {
    virtual ~IChat() = default;
    virtual int Lines() = 0;
};
struct Friends;
struct Chat : engine::Service, IChat {
    explicit Chat(int lines = 3) : lines(lines) {}
    int Lines() override { return lines; }
    void OnInjected() override { order += friends ? "chat injected, " : "chat alone, "; }
    void Initialize() override { order += "chat, "; }
    void Dispose() override { order += "~chat, "; }
    engine::InjectIfBound<Friends> friends;
    int lines;
};
struct Friends : engine::Service {
    void Initialize() override { order += fmt::format("friends hear {}, ", chat->Lines()); }
    void Dispose() override { order += fmt::format("~friends hear {}, ", chat->Lines()); }
    engine::Inject<IChat> chat;
};
struct Clerk : engine::Service {
    engine::Inject<IChat, "office"> chat;
    engine::Inject<engine::Context> context;
};
struct Clumsy : engine::Service {
    Clumsy() { ++count; }
    ~Clumsy() override { --count; }
    void OnInjected() override { atStart(); }
    void Dispose() override { atEnd(); }
    std::function<void()> atStart = [] {}, atEnd = [] {};
    static inline int count = 0;
};
}  // namespace

TEST(Context, StartsServicesAfterThoseTheyUseAndEndsThemInReverse) {
    order.clear();
    {
        engine::Context context;
        context.Bind<Friends>();
        context.Bind<Chat, IChat>();
        context.Start();
    }
    EXPECT_EQ(order, "chat injected, chat, friends hear 3, ~friends hear 3, ~chat, ");
}

TEST(Context, FindsByNameAndInParentsUntilTheyAreGone) {
    auto project = std::make_unique<engine::Context>();
    project->Bind<Chat, IChat>();
    project->Bind<"office", Chat, IChat>(8);
    project->Start();
    engine::Context scene(project.get());
    auto& clerk = scene.Create<Clerk>();
    EXPECT_EQ(clerk.chat->Lines(), 8);
    EXPECT_EQ(&*clerk.context, &scene);
    EXPECT_EQ(scene.Get<IChat>().Lines(), 3);
    project.reset();
    EXPECT_FALSE(clerk.chat);
    EXPECT_THROW(clerk.chat->Lines(), std::runtime_error);
}

TEST(Context, StandsServicesThatComeAndGoAtAnyTime) {
    Stage stage;
    order.clear();
    auto context = std::make_unique<engine::Context>();
    context->Bind<Clumsy>().DestroyNow();
    stage.loop.RunFrame(0);
    EXPECT_THROW(context->Get<Clumsy>(), std::runtime_error);

    auto& clumsy = context->Bind<Clumsy>();
    auto& chat = context->Bind<Chat>();
    clumsy.atStart = [&] { chat.DestroyNow(); };
    EXPECT_THROW(context->Create<Clerk>(), std::runtime_error);  // nobody else is lost by that
    context->Start();
    EXPECT_TRUE(chat.IsDestroyed());
    EXPECT_EQ(order, "");

    clumsy.atEnd = [&] {
        context->Create<Clumsy>();
        context.reset();
    };
    clumsy.DestroyNow();
    stage.loop.RunFrame(0);
    EXPECT_EQ(Clumsy::count, 0);
}
