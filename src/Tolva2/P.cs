namespace Tolva2;

static class Placeholder;
