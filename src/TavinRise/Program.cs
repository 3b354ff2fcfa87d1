Console.WriteLine("TavinRise");
