global using Engine;
global using Model;
global using Game;
global using Xunit;
global using static Game.Here;
